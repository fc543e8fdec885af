import { createBody, type HtmlElement } from '@veltrane/html';
import { hasFilter } from '@veltrane/hooks';
import { RichTextData } from '@veltrane/rich-text';

import { getBlockAttribute } from '../attributes/read';
import { isComplete } from '../attributes/undeclared';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import type { AttributeReader } from './attribute-reader';
import type { KnownBlock, Likeness } from './known-block';
import { findOutHowTextIsSaved, type SavesText } from './saves-text';
import { endTagOf, isSoundText } from './sound-text';

/*
 * Most blocks of a post are one element round a text with inline formats. Blocks of one type that have the same start
 * tag and the same comment differ in that text alone. What else there is to know of them is found out once, and makes
 * their frame: their other attributes, and whether the type saves just that element round the text. Then only the text
 * of each block is read. Most containers are read so too: their text is the white space between their blocks.
 */

/** What blocks that differ in their text alone have in common. */
interface Frame extends Likeness {
	endTag: string;
	attributes: BlockAttributeValues;
	/** The attribute that holds the text; none where the type has no use for it. */
	textKey?: string;
	preserveWhiteSpace?: boolean;
	/** Tells whether the type saves a text as it was read. Absent where each block has to be validated. */
	savesText?: SavesText;
	/** The HTML of the last container that its type saves as it was read: mostly, the next one has the same. */
	lastSaved?: string;
}

/** Reads the blocks of one type. Each post gets new readers, since what a type saves can change. */
export class TextBlockReader {
	/** By comment and start tag: undefined after the first such block, null where blocks have to be read as documents. */
	private readonly frames = new Map<string, Frame | null | undefined>();
	private readonly isFiltered = hasFilter('blocks.getBlockAttributes');

	constructor(
		private readonly type: BlockType,
		private readonly readOwn: AttributeReader,
	) {}

	/** Reads a block by its frame, or as a document where that can't be done. Both give the same attributes. */
	read(html: string, comment: BlockAttributeValues, commentText: string): KnownBlock {
		return (
			this.readByFrame(html, comment, commentText) ?? {
				attributes: this.readOwn(html, comment),
				isAsSaved: false,
				likeness: { isComplete: false },
			}
		);
	}

	private readByFrame(
		html: string,
		comment: BlockAttributeValues,
		commentText: string,
	): KnownBlock | undefined {
		if (this.isFiltered) return undefined;
		const insideStart = html.indexOf('>') + 1;
		const frame = this.frameOf(html.slice(0, insideStart), comment, commentText);
		if (frame?.lastSaved === html) {
			return { attributes: { ...frame.attributes }, isAsSaved: true, likeness: frame };
		}
		if (!frame || !html.endsWith(frame.endTag)) return undefined;
		const innerHTML = html.slice(insideStart, -frame.endTag.length);
		if (!isSoundText(innerHTML)) return undefined;
		const { textKey, preserveWhiteSpace, savesText } = frame;
		const attributes = { ...frame.attributes };
		if (textKey) {
			attributes[textKey] = RichTextData.fromHTMLElement({ innerHTML }, { preserveWhiteSpace });
		}
		const isAsSaved = savesText?.(attributes, innerHTML) ?? false;
		if (isAsSaved && !textKey) frame.lastSaved = html;
		return { attributes, isAsSaved, likeness: frame };
	}

	private frameOf(
		startTag: string,
		comment: BlockAttributeValues,
		commentText: string,
	): Frame | null | undefined {
		const key = commentText + startTag;
		let frame = this.frames.get(key);
		if (frame === undefined) {
			// To make a frame takes longer than to read a block, so it is made for the second one.
			if (this.frames.has(key)) frame = createFrame(this.type, startTag, comment);
			this.frames.set(key, frame);
		}
		return frame;
	}
}

/** Stands in for a block's text, to see which attributes are read from that. */
const SAMPLE = 'any text';

function createFrame(
	type: BlockType,
	startTag: string,
	commentAttributes: BlockAttributeValues,
): Frame | null {
	const endTag = endTagOf(startTag);
	if (!endTag) return null;
	const body = createBody(startTag + SAMPLE + endTag);
	const attributes: BlockAttributeValues = {};
	let textKey: string | undefined;
	for (const [key, schema] of Object.entries(type.attributes)) {
		if (!isSureOfRoot(schema, body)) return null;
		const value = getBlockAttribute(key, schema, body, commentAttributes, '');
		if (schema.source === 'rich-text' && value instanceof RichTextData) {
			if (textKey) return null;
			textKey = key;
		} else if (value === SAMPLE) {
			return null;
		}
		if (value !== undefined) attributes[key] = value;
	}
	return {
		endTag,
		attributes,
		isComplete: isComplete(commentAttributes, attributes, type),
		textKey,
		preserveWhiteSpace: type.attributes[textKey ?? '']?.__unstablePreserveWhiteSpace,
		savesText: findOutHowTextIsSaved(type, attributes, textKey, startTag, endTag),
	};
}

/** Whether the attribute is read from the block's outermost element, whatever text that holds. */
function isSureOfRoot({ source, selector, multiline }: BlockAttributeSchema, body: HtmlElement) {
	if (!source) return true;
	const isKnown = ['attribute', 'html', 'rich-text', 'tag'].includes(source);
	const isRoot = selector && body.querySelector(selector) === body.firstElementChild;
	return isKnown && isRoot && (!multiline || multiline === 'li' || multiline === 'p');
}
