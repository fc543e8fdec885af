import type { PickedMedia } from '@veltrane/host';

import { ask, element } from '../native/dialog';
import { loadable } from '../native/files';
import { builtInMedia } from './site/media';
import type { Site } from './site/site';

interface Item {
	type: string;
	title: string;
	url: string;
}

/**
 * Shows a grid of media. A tap picks one. If several may be picked, taps select them and a button adds them
 * together.
 */
function pickFrom<Kind extends Item>(
	title: string,
	items: readonly Kind[],
	multiple: boolean,
	others: (answer: (picked: Kind[]) => void) => Node[] = () => [],
): Promise<Kind[] | undefined> {
	return ask<Kind[]>(
		title,
		(answer) => {
			const marked = new Set<Kind>();
			const tiles = items.map((item) => {
				const tile = element('button', { title: item.title, ariaLabel: item.title });
				if (item.type === 'image')
					tile.append(element('img', { src: loadable(item.url), alt: '' }));
				else tile.append(item.title);
				tile.onclick = () => {
					if (!multiple) return answer([item]);
					if (!marked.delete(item)) marked.add(item);
					tile.ariaPressed = String(marked.has(item));
				};
				return tile;
			});
			const add = element('button', { textContent: 'Add', onclick: () => answer([...marked]) });
			return [
				element('div', { className: 'media-grid' }, ...tiles),
				element('menu', {}, ...(multiple ? [add] : []), ...others(answer)),
			];
		},
		'media',
	);
}

const accepts = (types: readonly string[]) => (item: Item) =>
	types.includes(item.type) || types.includes('any');

/** Lets the user pick media from the site's library. */
export async function pickFromSite(
	site: Site,
	types: readonly string[],
	multiple: boolean,
): Promise<PickedMedia[] | undefined> {
	const picked = await pickFrom('Media library', site.library.filter(accepts(types)), multiple);
	return picked?.map((media) => {
		const { id, type, url, title, alt, caption } = media;
		return { id, type, url, title, alt, caption, ...site.metadataOf(media) };
	});
}

/** Lets the user pick files on the simulated phone, or on the computer that runs the preview. */
export async function pickFromDevice(types: readonly string[], multiple: boolean): Promise<File[]> {
	const photos = builtInMedia.filter(accepts(types));
	const fromComputer = element('input', {
		type: 'file',
		multiple,
		accept: types.includes('any') ? '' : types.map((type) => `${type}/*`).join(),
		ariaLabel: 'From this computer',
	});
	let chosen: File[] = [];
	const picked = await pickFrom('Photos', photos, multiple, (answer) => {
		fromComputer.onchange = () => {
			chosen = [...(fromComputer.files ?? [])];
			answer([]);
		};
		return [
			element('button', {
				textContent: 'From this computer…',
				onclick: () => fromComputer.click(),
			}),
			fromComputer,
		];
	});
	return [...(await Promise.all((picked ?? []).map(takePhoto))), ...chosen];
}

/** Creates a new file, as a phone's camera does. Pictures are always converted to photographs. */
export async function takePhoto({ type, title, url }: Item): Promise<File> {
	const blob = await (await fetch(url)).blob();
	const name = title.toLowerCase();
	if (type !== 'image')
		return new File([blob], `${name}.${blob.type.split('/')[1]}`, { type: blob.type });
	return photograph(url, name, (context, image) => context.drawImage(image, 0, 0));
}

export async function photograph(
	url: string,
	name: string,
	draw: (context: CanvasRenderingContext2D, image: HTMLImageElement) => void,
): Promise<File> {
	const image = element('img', { src: url });
	await image.decode();
	const canvas = element('canvas', { width: image.naturalWidth, height: image.naturalHeight });
	draw(canvas.getContext('2d')!, image);
	const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.9));
	return new File([blob!], `${name}.jpg`, { type: 'image/jpeg' });
}
