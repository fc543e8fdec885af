import { createBody } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { RichTextData } from '@veltrane/rich-text';

import type { Block, BlockAttributeValues, BlockLabelContext, BlockType } from '../types';
import { getBlockType } from './registry';

/** Returns the block's name on the screen: the label that its type gives it, or else the type's title. */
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
	return /[<&]/.test(text) ? createBody(text).textContent : text;
}

/** The number of characters that are enough to recognise a container by its texts. */
const ENOUGH = 100;

/** The attributes whose text follows the block's inner blocks. */
const CLOSING = ['caption', 'citation'];

type Content = Pick<Block, 'attributes' | 'innerBlocks'>;

/** Returns the first texts in a block and its inner blocks, in the order of the page. */
function getFirstWords(outermost: BlockType, content: Content): string {
	let words = '';
	// There is no recursion, as blocks may be nested deeper than the call stack allows.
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
 * Returns what a screen reader says for the block, with the block's position in its list if that is given. If
 * the block type has no label for screen readers, the first texts in the block and its inner blocks are used.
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
