import {
	type Block,
	type BlockAttributeValues,
	type BlockDeprecation,
	createBlock,
	earlierVersion,
} from '@veltrane/blocks';
import { createBody, isElement } from '@veltrane/html';
import { clsx } from 'clsx';
import {
	earlierColors,
	getEarlierColorProps,
	moveCustomColorsToStyle,
} from '../containers/earlier-colors';
import { saveInnerBlocks } from '../containers/save';

/**
 * Returns the column that a block belongs to, from 0. Before there were column blocks, a class of each block
 * said so.
 */
function getColumnNumber({ originalContent = '' }: Block): number | undefined {
	// This runs for all columns of every post that is opened, so markup without such a class isn't parsed.
	if (!originalContent.includes('layout-column-')) {
		return undefined;
	}
	const root = createBody(originalContent).firstChild;
	const classes = root && isElement(root) ? root.getAttribute('class') : '';
	const digits = /(?:^|\s)layout-column-(\d+)(?:\s|$)/.exec(classes ?? '')?.[1];
	return digits ? Number(digits) - 1 : undefined;
}

function sortIntoColumns(blocks: readonly Block[]): Block[] {
	const numbers = blocks.map((block) => getColumnNumber(block) ?? 0);
	return [...new Set(numbers)]
		.sort((a, b) => a - b)
		.map((number) =>
			createBlock(
				'core/column',
				{},
				blocks.filter((_block, index) => numbers[index] === number),
			),
		);
}

const counted = {
	attributes: { columns: { type: 'number', default: 2 } } as const,
	save: ({ attributes }: { attributes: { columns: number } }) =>
		saveInnerBlocks({ className: `has-${attributes.columns}-columns` }),
};

const dropCount = ({ columns: _columns, ...attributes }: BlockAttributeValues) => ({
	...attributes,
	isStackedOnMobile: true,
});

/** The earlier versions of columns, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: { verticalAlignment: { type: 'string' }, ...earlierColors },
		migrate: (attributes) => ({ ...moveCustomColorsToStyle(attributes), isStackedOnMobile: true }),
		save({ attributes }) {
			const { verticalAlignment } = attributes;
			const { className, style } = getEarlierColorProps(attributes);
			return saveInnerBlocks({
				className: clsx(
					className,
					verticalAlignment && `are-vertically-aligned-${verticalAlignment}`,
				),
				style,
			});
		},
	}),
	earlierVersion({
		...counted,
		isEligible: (_attributes, blocks) =>
			blocks.some((block) => getColumnNumber(block) !== undefined),
		migrate: (attributes, blocks) => [dropCount(attributes), sortIntoColumns(blocks)],
	}),
	earlierVersion({ ...counted, migrate: dropCount }),
];
