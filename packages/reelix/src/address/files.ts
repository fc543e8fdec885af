import { getProtocol, isURL } from '@veltrane/url';

export const removeFileNameExtension = (name: string): string => name.replace(/\.[^/.]+$/, '');

/** Whether this is the address of a file that only the phone has. */
export const isLocalFileUrl = (url: unknown): boolean =>
	typeof url === 'string' && isURL(url) && getProtocol(url) === 'file:';

export const isVideoFile = (file?: { type?: string }): boolean =>
	file?.type?.startsWith('video/') ?? false;

export const filterVideoFiles = <File extends { type?: string }>(files: readonly File[]): File[] =>
	files.filter(isVideoFile);
