import { createBody, type HtmlNode, isElement, isText } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';

import { getSaveContent } from '../serialize/save';
import { getCommentAttributes } from '../serialize/serialize';
import type { Block, BlockAttributeValues, BlockType } from '../types';

/** Written by its name alone, since nobody registered it. */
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

function wordsOf(html: string): string[] {
	const words: string[] = [];
	const nodes: HtmlNode[] = [createBody(html)];
	for (const node of nodes) {
		if (isElement(node)) for (const child of node.childNodes) nodes.push(child);
		else if (isText(node)) for (const word of node.data.split(/\s+/)) if (word) words.push(word);
	}
	return words;
}

/** The blocks without those that were there before, which are struck off the list of these. */
function withoutKept(blocks: readonly Block[], before: Set<string>): Block[] {
	const added: Block[] = [];
	for (const block of blocks) {
		if (before.delete(block.clientId)) continue;
		added.push({ ...block, innerBlocks: withoutKept(block.innerBlocks, before) });
	}
	return added;
}

/** Whether a block that was brought up to date still has its inner blocks, and saves every word it was read with. */
export function keepsContent(read: Block, migrated: Block, type: BlockType): boolean {
	const missing = new Set(read.innerBlocks.map(({ clientId }) => clientId));
	const added = withoutKept(migrated.innerBlocks, missing);
	if (missing.size > 0) return false;
	return savesWords(type, { ...migrated, innerBlocks: added }, read.originalContent);
}

function savesWords(type: BlockType, { attributes, innerBlocks }: Block, html = ''): boolean {
	// The address of a player is made of attributes, and can be made again.
	const words = wordsOf(html).filter((word) => !/^https?:\/\//.test(word));
	if (words.length === 0) return true;
	const inComment = Object.values(getCommentAttributes(type, attributes));
	const saved = [
		getSaveContent(type, attributes, innerBlocks),
		...inComment.filter((value) => typeof value === 'string' || value instanceof RichTextData),
	].flatMap((text) => wordsOf(String(text)));
	const known = new Set(saved);
	// Where markup went away, the words on both its sides may have become one.
	const text = saved.join('');
	return words.every((word) => known.has(word) || text.includes(word));
}

/** Tells for the blocks of one type that have inner blocks whether it saves these along with their own words. */
export function createContainerTest(type: BlockType): (block: Block) => boolean {
	// One that lists items in its own markup, as a gallery does, may save either those or inner blocks.
	const hasItems = Object.values(type.attributes).some(({ source }) => source === 'query');
	let isContainer = false;
	return (block) => {
		isContainer ||= writesInnerBlocks(type, block.attributes);
		return (
			isContainer &&
			(!hasItems || savesWords(type, { ...block, innerBlocks: [PROBE] }, block.originalContent))
		);
	};
}
