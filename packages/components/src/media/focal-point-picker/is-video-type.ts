const VIDEO_EXTENSIONS = 'avi mpg mpeg mov mp4 m4v ogg ogv webm wmv'.split(' ');

/** What follows the last dot; the whole name where there is none. */
export const getExtension = (filename = ''): string => filename.split('.').at(-1)!;

/** Whether an address is that of a video, by its ending. */
export const isVideoType = (url = ''): boolean =>
	url.startsWith('data:video/') ||
	VIDEO_EXTENSIONS.includes(getExtension(url.replace(/[?#].*/s, '')).toLowerCase());
