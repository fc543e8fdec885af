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
 * Most blocks of a post are one element around a text with inline formats. Blocks of one type with the same
 * start tag and the same comment differ only in this text. Everything else about them is found out once and
 * stored as their frame: their other attributes, and whether the type saves just this element around the
 * text. Then only the text of each block has to be read. Most containers are read in this way too, with the
 * white space between their inner blocks as their text.
 */

/** What blocks that differ only in their text have in common. */
interface Frame extends Likeness {
	endTag: string;
	attributes: BlockAttributeValues;
	/** The name of the attribute that holds the text; undefined if the block type doesn't read the text. */
	textKey?: string;
	preserveWhiteSpace?: boolean;
	/** Returns whether the type saves a text as it was read. If undefined, each block has to be validated. */
	savesText?: SavesText;
	/**
	 * The HTML of the last container that its type saves as it was read. The next container usually has the
	 * same HTML, and then isn't checked again.
	 */
	lastSaved?: string;
}

/** Reads the blocks of one type. Each post needs new readers, because plug-ins can change what a type saves. */
export class TextBlockReader {
	/**
	 * The frames by comment and start tag. An entry is undefined after the first block of its kind, and null
	 * if these blocks have to be parsed as documents.
	 */
	private readonly frames = new Map<string, Frame | null | undefined>();
	private readonly isFiltered = hasFilter('blocks.getBlockAttributes');

	constructor(
		private readonly type: BlockType,
		private readonly readOwn: AttributeReader,
	) {}

	/**
	 * Reads a block with the help of its frame or, if that isn't possible, by parsing it as a document. Both
	 * ways give the same attributes.
	 */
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
			// Creating a frame takes longer than reading a block, so it's only done for the second block of
			// its kind.
			if (this.frames.has(key)) frame = createFrame(this.type, startTag, comment);
			this.frames.set(key, frame);
		}
		return frame;
	}
}

/** Replaces the text of a block to find out which attributes are read from the text. */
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

/**
 * Whether the attribute is always read from the block's comment or from its outermost element, whatever text
 * this element contains.
 */
function isSureOfRoot({ source, selector, multiline }: BlockAttributeSchema, body: HtmlElement) {
	if (!source) return true;
	const isKnown = ['attribute', 'html', 'rich-text', 'tag'].includes(source);
	const isRoot = selector && body.querySelector(selector) === body.firstElementChild;
	return isKnown && isRoot && (!multiline || multiline === 'li' || multiline === 'p');
}
