export { isOnPhone as isLocalFileUrl } from '@veltrane/url';

export const removeFileNameExtension = (name: string): string => name.replace(/\.[^/.]+$/, '');

export const isVideoFile = (file?: { type?: string }): boolean =>
	file?.type?.startsWith('video/') ?? false;

export const filterVideoFiles = <File extends { type?: string }>(files: readonly File[]): File[] =>
	files.filter(isVideoFile);
