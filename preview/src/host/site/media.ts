import { SITE_ADDRESS } from './address';

export type MediaType = 'image' | 'video' | 'audio' | 'file';

/** A file in the site's media library. */
export interface SiteMedia {
	id: number;
	type: MediaType;
	title: string;
	url: string;
	alt?: string;
	caption?: string;
	width?: number;
	height?: number;
}

// `no-inline` gives each file an address of its own, as on a real site. A picture in a data URL couldn't be
// linked to.
const files = import.meta.glob<string>('./media/*', {
	query: '?url&no-inline',
	import: 'default',
	eager: true,
});

// Tests in Node use the site too. They have no `location`, so the files get the address of the simulated
// site.
const origin = globalThis.location?.origin ?? SITE_ADDRESS;
const addressOf = (file: string) => new URL(files[`./media/${file}`]!, origin).href;

/** The media that the site's library contains from the start. */
export const builtInMedia: readonly SiteMedia[] = [
	{
		id: 1,
		type: 'image',
		title: 'Harbour',
		url: addressOf('harbour.svg'),
		alt: 'A sailing boat at sunset',
		caption: 'The last boat home',
		width: 1200,
		height: 800,
	},
	{
		id: 2,
		type: 'image',
		title: 'Dunes',
		url: addressOf('dunes.svg'),
		alt: 'Sand dunes under a pale sun',
		width: 1200,
		height: 800,
	},
	{
		id: 3,
		type: 'image',
		title: 'Pines',
		url: addressOf('pines.svg'),
		alt: 'Pines below a snowy peak',
		width: 1200,
		height: 800,
	},
	{
		id: 4,
		type: 'image',
		title: 'Lemons',
		url: addressOf('lemons.svg'),
		alt: 'Three lemons in a white bowl',
		width: 900,
		height: 900,
	},
	{
		id: 5,
		type: 'image',
		title: 'Lighthouse',
		url: addressOf('lighthouse.svg'),
		alt: 'A lighthouse at night',
		width: 800,
		height: 1200,
	},
	{
		id: 6,
		type: 'image',
		title: 'Night',
		url: addressOf('night.svg'),
		alt: 'A lit tent under the stars',
		width: 1200,
		height: 800,
	},
	{ id: 7, type: 'video', title: 'Waves', url: addressOf('waves.webm'), width: 480, height: 270 },
	{ id: 8, type: 'audio', title: 'Bell', url: addressOf('bell.wav') },
];

/** Converts a file of the library to the record that the media routes return. */
export function mediaRecord({
	id,
	type,
	title,
	url,
	alt = '',
	caption = '',
	width,
	height,
}: SiteMedia) {
	const size = (name: string, limit: number) => {
		const scale = Math.min(1, limit / Math.max(width ?? 1, height ?? 1));
		return {
			file: name,
			source_url: `${url}?size=${name}`,
			width: Math.round((width ?? 0) * scale),
			height: Math.round((height ?? 0) * scale),
		};
	};
	const sizes = {
		thumbnail: size('thumbnail', 150),
		medium: size('medium', 300),
		large: size('large', 1024),
		full: { file: 'full', source_url: url, width, height },
	};
	return {
		id,
		type: 'attachment',
		status: 'inherit',
		media_type: type === 'image' ? 'image' : 'file',
		mime_type: type,
		title: { raw: title, rendered: title },
		caption: { raw: caption, rendered: caption },
		alt_text: alt,
		source_url: url,
		link: new URL(`/media/${id}`, SITE_ADDRESS).href,
		media_details: { width, height, sizes: type === 'image' ? sizes : {} },
	};
}
