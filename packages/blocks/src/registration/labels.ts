import { createBody } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { RichTextData } from '@veltrane/rich-text';

import type { Block, BlockAttributeValues, BlockLabelContext, BlockType } from '../types';
import { getBlockType } from './registry';

/** What the block is called on screen: its own words where its type finds some, else the type's title. */
export const getBlockLabel = (
	type: BlockType,
	attributes: BlockAttributeValues,
	context: BlockLabelContext = 'visual',
): string => getOwnLabel(type, attributes, context) || type.title;

function getOwnLabel(
	type: BlockType,
	attributes: BlockAttributeValues,
	context: BlockLabelContext,
): string {
	const label = type.__experimentalLabel?.(attributes, { context });
	return label ? plainText(label) : '';
}

function plainText(label: unknown): string {
	if (label instanceof RichTextData) return label.toPlainText();
	const text = String(label);
	return text.includes('<') ? createBody(text).textContent : text;
}

/** So many letters are enough to know a container by. */
const ENOUGH = 100;

/** Texts that stand behind what a block holds. */
const CLOSING = ['caption', 'citation'];

type Content = Pick<Block, 'attributes' | 'innerBlocks'>;

/** The first texts in a block and in those inside it, in the order of the page. */
function getFirstWords(outermost: BlockType, content: Content): string {
	let words = '';
	// Without recursion, as a post may be deeper than the engine's stack.
	const rest: (string | (Content & { name: string }))[] = [{ name: outermost.name, ...content }];
	while (rest.length > 0 && words.length < ENOUGH) {
		const next = rest.pop()!;
		if (typeof next === 'string') {
			words = words && next ? `${words.replace(/\.$/, '')}. ${next}` : words + next;
			continue;
		}
		const { name, attributes, innerBlocks } = next;
		const texts = Object.entries(getBlockType(name)?.attributes ?? {}).filter(
			([key, { type }]) => type === 'rich-text' && attributes[key],
		);
		const read = (isClosing: boolean) =>
			texts
				.filter(([key]) => CLOSING.includes(key) === isClosing)
				.map(([key]) => plainText(attributes[key]).trim());
		rest.push(...[...read(false), ...innerBlocks, ...read(true)].reverse());
	}
	return words;
}

/**
 * What a screen reader says of the block, with its place among its neighbours where that is given. A block
 * whose type finds no words for it is known by its first texts, also those of the blocks inside it.
 */
export function getAccessibleBlockLabel(
	type: BlockType | undefined,
	attributes: BlockAttributeValues,
	position?: number,
	direction: 'vertical' | 'horizontal' = 'vertical',
	innerBlocks: Block[] = [],
): string {
	const title = type?.title;
	const words =
		type &&
		(getOwnLabel(type, attributes, 'accessibility') ||
			getFirstWords(type, { attributes, innerBlocks }));
	const label = words === title ? '' : words;

	if (position !== undefined && direction === 'vertical') {
		return label
			? sprintf(__('%1$s Block. Row %2$d. %3$s'), title, position, label)
			: sprintf(__('%1$s Block. Row %2$d'), title, position);
	}
	if (position !== undefined && direction === 'horizontal') {
		return label
			? sprintf(__('%1$s Block. Column %2$d. %3$s'), title, position, label)
			: sprintf(__('%1$s Block. Column %2$d'), title, position);
	}
	return label ? sprintf(__('%1$s Block. %2$s'), title, label) : sprintf(__('%s Block'), title);
}
