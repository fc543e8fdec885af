import type { Block } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { create, getTextContent } from '@veltrane/rich-text';

export interface OutlineHeading {
	clientId: string;
	level?: number;
	/** The text of the heading. It is empty if the heading contains only white space. */
	text: string;
	/** Remarks on problems with the heading's level. */
	remarks: string[];
	isValid: boolean;
}

const findHeadings = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) =>
		block.name === 'core/heading' ? [block] : findHeadings(block.innerBlocks),
	);

/** Returns the headings in reading order. Each is checked against the other headings and the title. */
export function getOutline(blocks: readonly Block[], hasTitle: boolean): OutlineHeading[] {
	const headings = findHeadings(blocks);
	const hasSeveralFirst = headings.filter(({ attributes }) => attributes.level === 1).length > 1;
	return headings.map(({ clientId, attributes: { level, content } }, index) => {
		const text = getTextContent(create({ html: content ?? '' })).trim();
		const remarks = [
			level > (headings[index - 1]?.attributes.level ?? 1) + 1 && __('(Incorrect heading level)'),
			level === 1 && hasSeveralFirst && __('(Multiple H1 headings are not recommended)'),
			level === 1 &&
				hasTitle &&
				!hasSeveralFirst &&
				__('(Your theme may already use a H1 for the post title)'),
		].filter((remark) => remark !== false);
		return {
			clientId,
			level,
			text,
			remarks,
			isValid: Boolean(text && level) && remarks.length === 0,
		};
	});
}
