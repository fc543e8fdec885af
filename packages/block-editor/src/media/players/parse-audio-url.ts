import { safeDecodeURI } from '@veltrane/url';

/** The name of a sound's file, and its type in capitals before a space where the name has one dot. */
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
