/** Turns the texts of media into paragraphs. These follow a block that has no attributes for the texts. */
import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';
import { getFilename } from '@veltrane/url';
import { getFile, leadsToItsFile, leadsToItsPage } from '../image/link';
import { hasText } from './markup';

export const captionAsText = (caption: RichTextContent | undefined): Block[] =>
	hasText(caption) ? [createBlock('core/paragraph', { content: caption })] : [];

interface Picture {
	url?: string;
	alt?: string;
	title?: string;
	href?: string;
	rel?: string;
	linkDestination?: string;
}

/**
 * Returns the letters and digits of a name, by which names and addresses are compared: sites change the other
 * characters.
 */
const getLetters = (name: string): string =>
	name.toLowerCase().replace(/[^a-z\d\u0080-\uffff]/g, '');

/** The ending that a site adds to a file's name if another file has that name, or if the picture was edited. */
const ADDED_NUMBER = /-e?\d+$/;

const isNameOf = (title: string, file: string): boolean =>
	getLetters(file) === getLetters(title) ||
	(ADDED_NUMBER.test(file) && isNameOf(title, file.replace(ADDED_NUMBER, '')));

/**
 * Whether somebody has given the picture a title. By default, pictures in classic content have the name of
 * their file as title.
 */
const isNamed = ({ url, title = '' }: Picture): boolean =>
	!isNameOf(title, getFilename(getFile(url))?.replace(/\.\w+$/, '') ?? '');

/**
 * Returns a picture's description, title and link as paragraphs. `held` names the parts that the new block
 * keeps, and that need no paragraph.
 */
export function pictureAsText(picture: Picture, held: readonly ('alt' | 'href')[] = []): Block[] {
	// A block without a picture saves neither a description nor a link.
	const isHeld = (key: 'alt' | 'href') => Boolean(picture.url) && held.includes(key);
	const alt = (!isHeld('alt') && picture.alt) || '';
	const title = (isNamed(picture) && picture.title) || '';
	const isOwnLink = !leadsToItsFile(picture) && !leadsToItsPage(picture);
	const href = !isHeld('href') && isOwnLink && picture.href;
	const link = href && `<a href="${escapeAttribute(href)}">${escapeHTML(title || href)}</a>`;
	return [escapeHTML(alt), link || escapeHTML(title)].flatMap(captionAsText);
}

/**
 * Whether the block is a paragraph that nobody has written. The paragraph may have styles, like the empty
 * title of a new cover. A paragraph with metadata doesn't count, since its text may come from the site.
 */
const isEmptyText = ({ name, attributes: { anchor, content, metadata } }: Block): boolean =>
	name === 'core/paragraph' && !hasText(content) && !anchor && !metadata;

/** Returns the blocks of a container without the empty paragraphs. */
export const keepWritten = (innerBlocks: readonly Block[]): Block[] =>
	innerBlocks.filter((block) => !isEmptyText(block));
