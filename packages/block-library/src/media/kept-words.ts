/** What media has in words, as blocks that follow it where it becomes something without room for them. */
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

/** Sites spell a name anew for an address. */
const getLetters = (name: string): string =>
	name.toLowerCase().replace(/[^a-z\d\u0080-\uffff]/g, '');

/** What a site adds to a name that another file has, and to that of a picture which was edited. */
const ADDED_NUMBER = /-e?\d+$/;

const isNameOf = (title: string, file: string): boolean =>
	getLetters(file) === getLetters(title) ||
	(ADDED_NUMBER.test(file) && isNameOf(title, file.replace(ADDED_NUMBER, '')));

/** Classic pictures are called like their file, unless somebody named them. */
const isNamed = ({ url, title = '' }: Picture): boolean =>
	!isNameOf(title, getFilename(getFile(url))?.replace(/\.\w+$/, '') ?? '');

/** A picture's description, its title, and where it leads, but for what its new block holds of these. */
export function pictureAsText(picture: Picture, held: readonly ('alt' | 'href')[] = []): Block[] {
	// Without a picture, nothing is saved of what describes it or leads on from it.
	const isHeld = (key: 'alt' | 'href') => Boolean(picture.url) && held.includes(key);
	const alt = (!isHeld('alt') && picture.alt) || '';
	const title = (isNamed(picture) && picture.title) || '';
	const isOwnLink = !leadsToItsFile(picture) && !leadsToItsPage(picture);
	const href = !isHeld('href') && isOwnLink && picture.href;
	const link = href && `<a href="${escapeAttribute(href)}">${escapeHTML(title || href)}</a>`;
	return [escapeHTML(alt), link || escapeHTML(title)].flatMap(captionAsText);
}

/**
 * Also one that was styled, as a cover's title is before anybody types it. One with metadata may get its text
 * from the site.
 */
const isEmptyText = ({ name, attributes: { anchor, content, metadata } }: Block): boolean =>
	name === 'core/paragraph' && !hasText(content) && !anchor && !metadata;

/** All that stood in a container, but for texts that nobody has written. */
export const keepWritten = (innerBlocks: readonly Block[]): Block[] =>
	innerBlocks.filter((block) => !isEmptyText(block));
