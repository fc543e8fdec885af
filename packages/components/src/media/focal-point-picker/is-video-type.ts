const VIDEO_EXTENSION = /\.(avi|mpe?g|mov|mp4|m4v|og[gv]|webm|wmv)$/i;

/** Whether an address is that of a video, by its ending. */
export const isVideoType = (url = ''): boolean =>
	url.startsWith('data:video/') || VIDEO_EXTENSION.test(url.replace(/[?#].*/s, ''));
