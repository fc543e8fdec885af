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
	/** Whether the blocks are inner blocks of another one. */
	isInnerBlocks?: boolean;
}

/**
 * Returns the text of a post with these blocks. Blocks that weren't changed since they were read get exactly
 * the text that they had.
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
	// The text is concatenated, as engines then put off copying a long text until somebody reads it.
	for (let index = 1; index < list.length; index++) {
		text += `\n\n${serializeBlock(list[index]!, isInnerBlocks, texts)}`;
	}
	return text;
}

/**
 * Returns the text of a post as it is saved. That is an empty text for a post with nothing but an untouched
 * empty block, and classic text for classic content.
 */
export function __unstableSerializeAndClean(blocks: readonly Block[]): string {
	const [only] = blocks.length === 1 ? blocks : [];
	if (only && isUnmodifiedDefaultBlock(only)) return '';
	const isClassic = only?.name === 'core/freeform' && only.name === getFreeformContentHandlerName();
	const isAsRead = isClassic && sourceOfBlock(only, false) !== undefined;
	const text = serialize(blocks);
	return isClassic && !isAsRead ? removep(text) : text;
}

/**
 * Returns the HTML of a block and its inner blocks. If the save view fails, returns the HTML that the block
 * was read from.
 */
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

/** The filters that influence what a block saves. */
const SAVE_FILTERS = [
	'blocks.getSaveContent.extraProps',
	'blocks.getSaveElement',
	'blocks.getBlockDefaultClassName',
];
const translations = perLocale(() => ({}));

let texts: Texts = new WeakMap();
let rules: readonly unknown[] = [];

/**
 * Returns the cached texts of blocks. The cache is new if anything has changed that influences what blocks
 * save.
 */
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
 * Writes the innermost blocks first. So save views find the texts of their inner blocks in the cache, and
 * deep nesting needs no deep recursion.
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
	// Classic content has no delimiters in a post, but needs them inside another block.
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

/**
 * Writes a block whose type was unregistered after the block was created. The block keeps its HTML, and all
 * attributes that JSON can represent.
 */
function writeUnregistered({ name, attributes, originalContent, innerBlocks }: Block): string {
	const plain = Object.entries(attributes).filter(([, value]) => !(value instanceof RichTextData));
	const content = [originalContent, serialize(innerBlocks, { isInnerBlocks: true })];
	return getCommentDelimitedContent(
		name,
		Object.fromEntries(plain),
		content.filter(Boolean).join('\n'),
	);
}

/**
 * Returns the attributes for a block's comment: those that its HTML doesn't contain, if they differ from the
 * default.
 */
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
	// `Object.fromEntries` also keeps an attribute that a site has named "__proto__". An assignment would
	// lose it.
	return Object.fromEntries([...Object.entries(written), ...others]);
}
