import type { Block } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { create, getTextContent } from '@veltrane/rich-text';

export interface OutlineHeading {
	clientId: string;
	level?: number;
	/** Empty for a heading of nothing but white space. */
	text: string;
	/** What is wrong with its level. */
	remarks: string[];
	isValid: boolean;
}

const findHeadings = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) =>
		block.name === 'core/heading' ? [block] : findHeadings(block.innerBlocks),
	);

/** The headings in the order in which they are read, each held against the others and the title. */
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
