const VIDEO_EXTENSIONS = 'avi mpg mpeg mov mp4 m4v ogg ogv webm wmv'.split(' ');

/** Returns the text after the last dot of a file name, or the whole name if there is no dot. */
export const getExtension = (filename = ''): string => filename.split('.').at(-1)!;

/** Whether an address is that of a video, judging by its file extension. */
export const isVideoType = (url = ''): boolean =>
	url.startsWith('data:video/') ||
	VIDEO_EXTENSIONS.includes(getExtension(url.replace(/[?#].*/s, '')).toLowerCase());
