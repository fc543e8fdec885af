import { createBlobURL } from '@veltrane/block-editor/blob-url';
import {
	type BlockTransforms,
	createBlock,
	getBlockAttributes,
	readSavedAttribute,
} from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import {
	type ContentSchema,
	type HtmlElement,
	createBody,
	isElement,
	isEmpty,
} from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { LINK_DESTINATION_CUSTOM } from './link';

interface ShortcodeMatch {
	shortcode: { content?: string };
}
interface ShortcodeAttributes {
	named: Readonly<Record<string, string>>;
}

/** Returns the caption from the content of a shortcode: all of the content except for the picture. */
export function stripFirstImage(_attributes: unknown, { shortcode }: ShortcodeMatch): string {
	const body = createBody(shortcode.content ?? '');
	let node = body.querySelector('img');
	while (node && node.parentNode !== body) {
		node = node.parentNode;
	}
	node?.remove();
	return body.innerHTML.trim();
}

/** Returns a function that reads an attribute of the link at the beginning of a shortcode's content. */
const ofFirstLink =
	(name: string) =>
	(_attributes: unknown, { shortcode }: ShortcodeMatch): string | undefined => {
		const first = createBody(shortcode.content ?? '').firstElementChild;
		return (first?.nodeName === 'A' && readSavedAttribute(first, name)) || undefined;
	};

const PICTURE_CLASSES = ['alignleft', 'aligncenter', 'alignright', 'alignnone', /^vt-image-\d+$/];

function figureSchema({
	phrasingContentSchema,
}: {
	phrasingContentSchema: ContentSchema;
}): ContentSchema {
	const img = { img: { attributes: ['src', 'alt', 'title'], classes: PICTURE_CLASSES } };
	return {
		figure: {
			require: ['img'],
			children: {
				...img,
				a: { attributes: ['href', 'rel', 'target'], children: img },
				figcaption: { children: phrasingContentSchema },
			},
		},
	};
}

/**
 * Whether an image block can contain the whole element, which is a picture, perhaps in a link, and its
 * caption.
 */
function isFigureOfPicture(figure: HtmlElement): boolean {
	if (figure.nodeName !== 'FIGURE') return false;
	const caption = figure.children.find(({ nodeName }) => nodeName === 'FIGCAPTION');
	const [only, ...others] = figure.childNodes.filter((node) => node !== caption && !isEmpty(node));
	const isLink = isElement(only) && only.nodeName === 'A' && only.childNodes.length === 1;
	return others.length === 0 && (isLink ? only.firstChild : only)?.nodeName === 'IMG';
}

function fromFigure(figure: HtmlElement) {
	const classes = `${figure.className} ${figure.querySelector('img')!.className}`;
	const align = /(?:^|\s)align(left|center|right)(?=$|\s)/.exec(classes)?.[1];
	const id = /(?:^|\s)vt-image-(\d+)(?=$|\s)/.exec(classes)?.[1];
	const link = figure.querySelector('a');
	const href = link?.getAttribute('href') || undefined;
	const attributes = getBlockAttributes('core/image', figure.outerHTML, {
		align,
		id: id === undefined ? undefined : Number(id),
		linkDestination: href && LINK_DESTINATION_CUSTOM,
		href,
		rel: link?.getAttribute('rel') || undefined,
		linkClass: link?.className || undefined,
	});
	return createBlock('core/image', attributes);
}

/**
 * Returns the figure that a site shows for a paragraph of classic content that consists of a picture and its caption,
 * written as `[caption …]…[/caption]`. Returns any other element itself.
 */
function toFigure(element: HtmlElement): HtmlElement {
	const html = element.nodeName === 'P' ? element.innerHTML.trim() : '';
	const end = html.length - '[/caption]'.length;
	if (!html.startsWith('[caption ') || html.indexOf('[/caption]') !== end) return element;
	// An option may contain a bracket too.
	const start = html.search(/\]\s*<(?:a|img)\s/);
	if (start === -1) return element;
	const options = html.slice(0, start);
	const content = html.slice(start + 1, end);
	const align = /\balign(?:left|center|right)\b/.exec(options)?.[0] ?? '';
	const picture = createBody(content).firstElementChild!.outerHTML;
	// Older captions are an option instead of the text behind the picture. They may contain quotes.
	const [, , option = ''] = /\scaption=(["']?)(.*?)\1(?=\s+\w+=["']|\s*$)/s.exec(options) ?? [];
	const caption = stripFirstImage(null, { shortcode: { content } }) || option;
	return createBody(
		`<figure class="${align}">${picture}<figcaption>${caption}</figcaption></figure>`,
	).firstElementChild!;
}

const isImage = ({ type }: Blob): boolean => type.startsWith('image/');

function areImages(files: readonly Blob[]): boolean {
	const areAll = files.every(isImage);
	if (!areAll && files.some(isImage)) {
		dispatch(noticesStore).createErrorNotice(
			__('If uploading to a gallery all files need to be image formats'),
			{ id: 'gallery-transform-invalid-file', type: 'snackbar' },
		);
	}
	return areAll;
}

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'raw',
			isMatch: (element: HtmlElement) => isFigureOfPicture(toFigure(element)),
			schema: figureSchema,
			transform: (element: HtmlElement) => fromFigure(toFigure(element)),
		},
		{
			type: 'files',
			isMatch: areImages,
			transform: (files: readonly Blob[]) =>
				files.map((file) => createBlock('core/image', { url: createBlobURL(file) })),
		},
		{
			type: 'shortcode',
			tag: 'caption',
			attributes: {
				url: { type: 'string', source: 'attribute', attribute: 'src', selector: 'img' },
				alt: { type: 'string', source: 'attribute', attribute: 'alt', selector: 'img' },
				caption: { shortcode: stripFirstImage },
				href: { shortcode: ofFirstLink('href') },
				rel: { shortcode: ofFirstLink('rel') },
				linkClass: { shortcode: ofFirstLink('class') },
				id: {
					type: 'number',
					shortcode: ({ named: { id } }: ShortcodeAttributes) =>
						id ? parseInt(id.replace('attachment_', ''), 10) : undefined,
				},
				align: {
					type: 'string',
					shortcode: ({ named: { align = 'alignnone' } }: ShortcodeAttributes) =>
						align.replace('align', ''),
				},
			},
		},
	],
};
