/** Helpers for phone tests with pictures, and a host that answers for the site. */
import {
	SITE,
	answerMedia,
	answering,
	block,
	host,
	postOf,
	reportUpload,
	savedHtml,
	tap,
	wait,
} from '@veltrane/phone';

export const picks = (...ids: number[]) =>
	host.answer({
		requestMediaPickFrom: answering(ids.map((id) => ({ id, url: `file:///${id}`, type: 'image' }))),
	});

const recordOf = (id: number) => ({
	id,
	link: `${SITE}/page/${id}`,
	source_url: `${SITE}/${id}`,
	mime_type: 'audio/mpeg',
	caption: { raw: null },
	media_details: {
		sizes: { medium: { source_url: `${SITE}/${id}-m` }, large: { source_url: `${SITE}/${id}-l` } },
	},
});
/** Makes the site return a record for every id, after `isReady`. */
export const site = (isReady?: Promise<void>) =>
	host.answer({
		async fetchRequest(path: string) {
			await isReady;
			return answerMedia(path, recordOf) || {};
		},
	});
export const asked = () =>
	host.requests('fetchRequest').filter(([path]) => path.includes('/media'));

export const picture = (id: number, caption = '') =>
	block(
		'image',
		`<figure class="vt-block-image"><img src="${SITE}/${id}" alt="" class="vt-image-${id}"/>${caption && `<figcaption class="vt-element-caption">${caption}</figcaption>`}</figure>`,
		{ id },
	);
export const gallery = (pictures: string[], attributes?: object) =>
	block(
		'gallery',
		`<figure class="vt-block-gallery has-nested-images columns-default is-cropped">${postOf(...pictures)}</figure>`,
		attributes,
	);

export async function addToGallery(...ids: number[]): Promise<void> {
	picks(...ids);
	await tap(/Image Block/);
	await tap('Navigate Up');
	await tap('Add image');
	await tap('Choose from device');
	ids.forEach((id) => reportUpload(id, 1));
	await wait(300);
}

export async function after(
	event: 'onUndoPressed' | 'onRedoPressed' | 'toggleHTMLMode',
): Promise<string> {
	host.send(event);
	await wait(500);
	return savedHtml();
}

/** Replaces the selected picture or video by media that the host returns for the next choice. */
export async function replaceWith(media: object, button = 'Edit image'): Promise<void> {
	host.answer({ requestMediaPickFrom: answering(media as never) });
	await tap(button);
	await tap('Choose from device');
	await wait(500);
}
