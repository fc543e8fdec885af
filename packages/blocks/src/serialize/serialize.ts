import { filters } from '@veltrane/hooks';
import { perLocale } from '@veltrane/i18n';
import { RichTextData } from '@veltrane/rich-text';

import { removep } from '../autop';
import { getCommentDelimitedContent } from '../grammar/write-delimiters';
import {
	getBlockType,
	getBlockTypeNames,
	getFreeformContentHandlerName,
	getUnregisteredTypeHandlerName,
} from '../registration/registry';
import { getUndeclared } from '../attributes/undeclared';
import type { Block, BlockAttributeValues, BlockType } from '../types';
import { isUnmodifiedDefaultBlock } from '../creation/unmodified';
import { getSaveContent } from './save';
import { serializeRawBlock } from './serialize-raw-block';
import { sourceOfBlock, sourceOfPost } from './post-source';

export interface SerializeOptions {
	/** Whether the blocks stand inside another one. */
	isInnerBlocks?: boolean;
}

/**
 * The text of a post with these blocks. Blocks that nobody changed since they were read come back
 * letter for letter.
 */
export function serialize(
	blocks: Block | readonly Block[],
	{ isInnerBlocks = false }: SerializeOptions = {},
): string {
	const list = Array.isArray(blocks) ? (blocks as readonly Block[]) : [blocks as Block];
	if (list.length === 0) return '';
	const source = isInnerBlocks ? undefined : sourceOfPost(list);
	if (source !== undefined) return source;
	const texts = currentTexts();
	writeInnerBlocks(list, texts);
	let text = serializeBlock(list[0]!, isInnerBlocks, texts);
	// Added up, since a long text is not copied then until somebody reads it.
	for (let index = 1; index < list.length; index++) {
		text += `\n\n${serializeBlock(list[index]!, isInnerBlocks, texts)}`;
	}
	return text;
}

/** The text of a post as it is saved: nothing for an untouched empty one, classic text for classic content. */
export function __unstableSerializeAndClean(blocks: readonly Block[]): string {
	const [only] = blocks.length === 1 ? blocks : [];
	if (only && isUnmodifiedDefaultBlock(only)) return '';
	const isClassic = only?.name === 'core/freeform' && only.name === getFreeformContentHandlerName();
	const isAsRead = isClassic && sourceOfBlock(only, false) !== undefined;
	const text = serialize(blocks);
	return isClassic && !isAsRead ? removep(text) : text;
}

/** The HTML of a block, with that of its inner blocks; what was read when its save view fails. */
export function getBlockContent(block: Block): string {
	if (block.isValid || block.innerBlocks.length > 0) {
		try {
			return getSaveContent(block.name, block.attributes, block.innerBlocks);
		} catch {
			// The block keeps the HTML that it was read with.
		}
	}
	return block.originalContent ?? '';
}

type Texts = WeakMap<Block, string>;

/** What a block saves depends on these besides the block. */
const SAVE_FILTERS = [
	'blocks.getSaveContent.extraProps',
	'blocks.getSaveElement',
	'blocks.getBlockDefaultClassName',
];
const translations = perLocale(() => ({}));

let texts: Texts = new WeakMap();
let rules: readonly unknown[] = [];

/** The texts written so far, as long as what they depend on stays the same. */
function currentTexts(): Texts {
	const now = [
		getBlockTypeNames(),
		getFreeformContentHandlerName(),
		getUnregisteredTypeHandlerName(),
		translations(),
		...SAVE_FILTERS.map((name) => filters.get(name)?.handlers),
	];
	if (now.some((rule, index) => rule !== rules[index])) {
		rules = now;
		texts = new WeakMap();
	}
	return texts;
}

/**
 * Writes the innermost blocks first, so that save views find theirs written and a deep nest needs no
 * deep recursion.
 */
function writeInnerBlocks(blocks: readonly Block[], texts: Texts): void {
	const containers = blocks.filter((block) => block.innerBlocks.length > 0);
	for (const { innerBlocks } of containers) {
		for (const inner of innerBlocks) {
			if (
				inner.innerBlocks.length > 0 &&
				!texts.has(inner) &&
				sourceOfBlock(inner, true) === undefined
			) {
				containers.push(inner);
			}
		}
	}
	while (containers.length > 0) {
		for (const inner of containers.pop()!.innerBlocks) serializeBlock(inner, true, texts);
	}
}

function serializeBlock(block: Block, isInnerBlock: boolean, texts: Texts): string {
	const source = sourceOfBlock(block, isInnerBlock);
	if (source !== undefined) return source;
	// Classic content stands in the post as it is, but inside another block between delimiters.
	const isClassic = !isInnerBlock && block.name === getFreeformContentHandlerName();
	if (isClassic) return writeBlock(block, true);
	let text = texts.get(block);
	if (text === undefined) {
		text = writeBlock(block, false);
		texts.set(block, text);
	}
	return text;
}

function writeBlock(block: Block, isClassic: boolean): string {
	const { name, attributes } = block;
	if (!block.isValid && block.__unstableBlockSource) {
		return serializeRawBlock(block.__unstableBlockSource);
	}
	const type = getBlockType(name);
	if (!type) return writeUnregistered(block);
	const content = getBlockContent(block);
	if (isClassic || name === getUnregisteredTypeHandlerName()) return content;
	return getCommentDelimitedContent(name, getCommentAttributes(type, attributes), content);
}

/** A block whose type was taken away after it was made keeps its HTML and all that JSON can hold. */
function writeUnregistered({ name, attributes, originalContent, innerBlocks }: Block): string {
	const plain = Object.entries(attributes).filter(([, value]) => !(value instanceof RichTextData));
	const content = [originalContent, serialize(innerBlocks, { isInnerBlocks: true })];
	return getCommentDelimitedContent(
		name,
		Object.fromEntries(plain),
		content.filter(Boolean).join('\n'),
	);
}

/** The attributes that a block's comment holds: those that its HTML doesn't, where they say more than the default. */
export function getCommentAttributes(
	type: BlockType,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const written: BlockAttributeValues = {};
	for (const [key, schema] of Object.entries(type.attributes)) {
		const value: unknown = attributes[key];
		if (value === undefined || schema.source !== undefined) continue;
		if ('default' in schema && JSON.stringify(schema.default) === JSON.stringify(value)) continue;
		written[key] = value;
	}
	const undeclared = getUndeclared(type, attributes);
	if (!undeclared) return written;
	const others = Object.entries(undeclared).filter(([name]) => !Object.hasOwn(written, name));
	// From entries: assigned, a member that a site has named "__proto__" would go.
	return Object.fromEntries([...Object.entries(written), ...others]);
}
