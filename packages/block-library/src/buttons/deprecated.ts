import { type BlockAttributeValues, type BlockDeprecation, earlierVersion } from '@veltrane/blocks';
import { clsx } from 'clsx';
import { saveContainer, saveInnerBlocks } from '../containers/save';

/** The supports that rows of buttons had before they had a layout. The current version has more of them. */
export const supports = {
	anchor: true,
	align: ['wide', 'full'],
	__experimentalExposeControlsToChildren: true,
	spacing: {
		blockGap: true,
		margin: ['top', 'bottom'],
		__experimentalDefaultControls: { blockGap: true },
	},
};

function moveJustificationToLayout(attributes: BlockAttributeValues): BlockAttributeValues {
	const { contentJustification, orientation, ...others } = attributes;
	if (attributes.layout || !(contentJustification || orientation)) {
		return others;
	}
	const layout = {
		type: 'flex',
		...(contentJustification && { justifyContent: contentJustification }),
		...(orientation && { orientation }),
	};
	return { ...others, layout };
}

const SIDES = ['center', 'left', 'right'];

/**
 * Both earlier versions declare the layout, although they had none: they are also applied to valid blocks,
 * which would otherwise lose their layout.
 */
const layout = { type: 'object' } as const;

/** The earlier versions of a row of buttons, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: {
			contentJustification: { type: 'string' },
			orientation: { type: 'string', default: 'horizontal' },
			layout,
		},
		supports,
		isEligible: ({ contentJustification, orientation }) =>
			Boolean(contentJustification || orientation),
		migrate: moveJustificationToLayout,
		save: ({ attributes: { contentJustification, orientation } }) =>
			saveContainer({
				className: clsx(
					contentJustification && `is-content-justification-${contentJustification}`,
					orientation === 'vertical' && 'is-vertical',
				),
			}),
	}),
	earlierVersion({
		attributes: { layout },
		supports: { align: SIDES, anchor: true },
		isEligible: ({ align = '' }) => SIDES.includes(align),
		migrate: ({ align, ...attributes }) =>
			moveJustificationToLayout({ ...attributes, contentJustification: align }),
		save: () => saveInnerBlocks(),
	}),
];
