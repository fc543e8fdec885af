import { createBody } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { RichTextData } from '@veltrane/rich-text';

import type { BlockAttributeValues, BlockLabelContext, BlockType } from '../types';

/** What the block is called on screen: its own words where its type finds some, else the type's title. */
export function getBlockLabel(
	type: BlockType,
	attributes: BlockAttributeValues,
	context: BlockLabelContext = 'visual',
): string {
	const label = type.__experimentalLabel?.(attributes, { context });
	return label ? plainText(label) : type.title;
}

function plainText(label: unknown): string {
	if (label instanceof RichTextData) return label.toPlainText();
	const text = String(label);
	return text.includes('<') ? createBody(text).textContent : text;
}

/** What a screen reader says of the block, with its place among its neighbours where that is given. */
export function getAccessibleBlockLabel(
	type: BlockType | undefined,
	attributes: BlockAttributeValues,
	position?: number,
	direction: 'vertical' | 'horizontal' = 'vertical',
): string {
	const title = type?.title;
	const ownLabel = type ? getBlockLabel(type, attributes, 'accessibility') : '';
	const label = ownLabel === title ? '' : ownLabel;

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
