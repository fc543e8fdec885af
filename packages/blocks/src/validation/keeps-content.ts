import { createBody, type HtmlNode, isElement, isText } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';

import { children } from '../attributes/nodes';
import { getSaveContent } from '../serialize/save';
import { getCommentAttributes } from '../serialize/serialize';
import type { Block, BlockAttributeSchemas, BlockAttributeValues, BlockType } from '../types';
import { getStyleProperties } from './equivalent-attributes';

/** An inner block of an unregistered type, which is saved by its name alone. */
const PROBE: Block = {
	clientId: '',
	name: 'probe/inner-block',
	isValid: true,
	attributes: {},
	innerBlocks: [],
};

/** Whether the type saves the inner blocks of a block with these attributes. */
export const writesInnerBlocks = (
	type: string | BlockType,
	attributes: BlockAttributeValues,
): boolean => getSaveContent(type, attributes, [PROBE]).includes(PROBE.name);

function nodesOf(html: string): HtmlNode[] {
	const nodes = createBody(html).childNodes.slice();
	for (const node of nodes) {
		if (isElement(node)) for (const child of node.childNodes) nodes.push(child);
	}
	return nodes;
}

function wordsOf(nodes: readonly HtmlNode[]): string[] {
	const words: string[] = [];
	for (const node of nodes) {
		if (isText(node)) for (const word of node.data.split(/\s+/)) if (word) words.push(word);
	}
	return words;
}

/**
 * Returns what markup contains besides words: its tags, classes, styles and other attributes. Each is a
 * separate text, as it may be in another place after the block was converted.
 */
const marksOf = (nodes: readonly HtmlNode[]): string[] =>
	nodes.filter(isElement).flatMap((element) => [
		// The tag of a paragraph doesn't count, as the paragraph may have become a line of text or a block.
		...(element.localName === 'p' ? [] : [`<${element.localName}>`]),
		...element.attributes.flatMap(({ name, value }) => {
			if (name === 'class') return [...element.classList].map((className) => `.${className}`);
			if (name !== 'style') return `${name}=${value}`;
			return Object.entries(getStyleProperties(value)).map(([property, set]) =>
				property === 'text-align' ? `.has-text-align-${set}` : `${property}:${set}`,
			);
		}),
	]);

/** Returns the blocks whose ids aren't in `before`, and removes the ids of all others from `before`. */
function withoutKept(blocks: readonly Block[], before: Set<string>): Block[] {
	const added: Block[] = [];
	for (const block of blocks) {
		if (before.delete(block.clientId)) continue;
		added.push({ ...block, innerBlocks: withoutKept(block.innerBlocks, before) });
	}
	return added;
}

/** Returns all nodes that the type saves for the block, in its HTML and in its comment. */
function savedNodes(type: BlockType, { attributes, innerBlocks }: Block): HtmlNode[] {
	const inComment = Object.values(getCommentAttributes(type, attributes));
	return [
		getSaveContent(type, attributes, innerBlocks),
		...inComment.filter((value) => typeof value === 'string' || value instanceof RichTextData),
	].flatMap((text) => nodesOf(String(text)));
}

function keepsWords(html: string | undefined, getSaved: () => HtmlNode[]): boolean {
	// Web addresses don't count as words: the address of an embedded player is built from the block's
	// attributes, and can be built again.
	const words = wordsOf(nodesOf(html ?? '')).filter((word) => !/^https?:\/\//.test(word));
	if (words.length === 0) return true;
	const saved = wordsOf(getSaved());
	const known = new Set(saved);
	// If the present form has less markup, words that the former markup separated may stand together now. So
	// each word is also searched for in the joined text.
	const text = saved.join('');
	return words.every((word) => known.has(word) || text.includes(word));
}

function keepsMarks(html: string, getSaved: () => HtmlNode[]): boolean {
	const marks = marksOf(nodesOf(html));
	if (marks.length === 0) return true;
	const saved = marksOf(getSaved()).sort();
	let at = 0;
	// A mark that was there several times has to be saved as many times.
	return marks.sort().every((mark) => (at = saved.indexOf(mark, at) + 1) > 0);
}

/**
 * Returns the markup in a block's texts. Markup around the texts isn't included, as it comes from the version
 * of the block type, and is different today.
 */
export function textsOf(schemas: BlockAttributeSchemas, attributes: BlockAttributeValues): string {
	const texts = Object.entries(schemas).map(([key, { source, query }]) => {
		const value: unknown = attributes[key];
		if (query && Array.isArray(value)) return value.map((item) => textsOf(query, item)).join('');
		if (!/^(?:children|html|rich-text)$/.test(source ?? '')) return '';
		return Array.isArray(value) ? children.toHTML(value) : String(value ?? '');
	});
	return texts.join('');
}

/**
 * Returns what a block would lose if it were saved in its present form: "content" for words or inner blocks,
 * "markup" for anything else in its texts, such as a number or the address of a link.
 */
export function findLoss(
	read: Block,
	texts: string,
	migrated: Block,
	type: BlockType,
): 'content' | 'markup' | undefined {
	const missing = new Set(read.innerBlocks.map(({ clientId }) => clientId));
	const innerBlocks = withoutKept(migrated.innerBlocks, missing);
	let saved: HtmlNode[] | undefined;
	const getSaved = () => (saved ??= savedNodes(type, { ...migrated, innerBlocks }));
	if (missing.size > 0 || !keepsWords(read.originalContent, getSaved)) return 'content';
	return keepsMarks(texts, getSaved) ? undefined : 'markup';
}

/**
 * Returns a function that tells whether the type saves the inner blocks of a block together with the block's
 * own words.
 */
export function createContainerTest(type: BlockType): (block: Block) => boolean {
	// A type that lists items in its own markup, such as a gallery, may save either these items or inner
	// blocks. So each of its blocks is checked.
	const hasItems = Object.values(type.attributes).some(({ source }) => source === 'query');
	let isContainer = false;
	return (block) => {
		isContainer ||= writesInnerBlocks(type, block.attributes);
		return (
			isContainer &&
			(!hasItems ||
				keepsWords(block.originalContent, () =>
					savedNodes(type, { ...block, innerBlocks: [PROBE] }),
				))
		);
	};
}
