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

/**
 * Whether a layout limits the width of its content without having the type "constrained", as was usual before
 * that type existed.
 */
const lacksLayoutType = ({ layout }: Partial<GroupAttributes>): boolean =>
	Boolean(layout?.inherit || layout?.contentSize) && layout?.type !== 'constrained';

const withOwnColors = {
	attributes: earlierColors,
	supports: { align: ['wide', 'full'], anchor: true, html: false },
	migrate: (values: BlockAttributeValues) => moveCustomColorsToStyle({ tagName: 'div', ...values }),
};

/** The earlier versions of the group, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	// This version also applies to valid groups. It therefore declares all of today's attributes, which would
	// otherwise be lost.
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
	// In this version, a text colour of the theme was saved without a class of its own.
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
