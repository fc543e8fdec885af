import { safeDecodeURI } from '@veltrane/url';

/**
 * Returns the name of an audio file, divided into title and file type. The type is in capitals and followed
 * by a space. If the name doesn't contain exactly one dot, all of it is the title.
 */
export function parseAudioUrl(url: string): { title: string; extension: string } {
	const name = safeDecodeURI(url)
		.replace(/[#?].*/s, '')
		.split('/')
		.at(-1)!;
	const [title, type, ...more] = name.split('.');
	return type === undefined || more.length > 0
		? { title: name, extension: '' }
		: { title: title!, extension: `${type.toUpperCase()} ` };
}
