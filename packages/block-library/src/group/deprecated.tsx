import {
	type BlockAttributeValues,
	type BlockDeprecation,
	__unstableGetBlockProps as getBlockProps,
	earlierVersion,
} from '@veltrane/blocks';
import { createElement } from 'react';
import {
	earlierColors,
	getEarlierColorProps,
	moveCustomColorsToStyle,
} from '../containers/earlier-colors';
import { saveInnerBlocks } from '../containers/save';
import { type GroupAttributes, attributes, save, supports } from './format';

const saveInnerContainer = () => saveInnerBlocks({ className: 'vt-block-group__inner-container' });

/** Layouts that limit the width of their content didn't say so by their type. */
const lacksLayoutType = ({ layout }: Partial<GroupAttributes>): boolean =>
	Boolean(layout?.inherit || layout?.contentSize) && layout?.type !== 'constrained';

const withOwnColors = {
	attributes: earlierColors,
	supports: { align: ['wide', 'full'], anchor: true, html: false },
	migrate: (values: BlockAttributeValues) => moveCustomColorsToStyle({ tagName: 'div', ...values }),
};

/** Forms in which groups were saved, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	// It takes groups that are valid: it knows all that they may hold today, or that would be lost.
	earlierVersion({
		attributes,
		supports,
		save,
		isEligible: lacksLayoutType,
		migrate: (values) =>
			lacksLayoutType(values)
				? { ...values, layout: { ...values.layout, type: 'constrained' } }
				: values,
	}),
	earlierVersion({
		attributes,
		supports: {
			align: ['wide', 'full'],
			anchor: true,
			color: { gradients: true, link: true },
			spacing: { padding: true },
			__experimentalBorder: { radius: true },
		},
		save: ({ attributes: { tagName } }) =>
			createElement(tagName, getBlockProps(), saveInnerContainer()),
	}),
	earlierVersion({
		...withOwnColors,
		save: ({ attributes: colors }) => (
			<div {...getEarlierColorProps(colors)}>{saveInnerContainer()}</div>
		),
	}),
	// A text colour of the theme had no class of its own.
	earlierVersion({
		...withOwnColors,
		save({ attributes: colors }) {
			const { textColor, customTextColor } = colors;
			const { className } = getEarlierColorProps({
				...colors,
				textColor: undefined,
				customTextColor: textColor || customTextColor,
			});
			return (
				<div className={className} style={getEarlierColorProps(colors).style}>
					{saveInnerContainer()}
				</div>
			);
		},
	}),
	earlierVersion({
		...withOwnColors,
		attributes: {
			backgroundColor: earlierColors.backgroundColor,
			customBackgroundColor: earlierColors.customBackgroundColor,
		},
		save: ({ attributes: colors }) => saveInnerBlocks(getEarlierColorProps(colors)),
	}),
];
