import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { getColorClassName, joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes, hasFeature } from '../feature';
import { shouldSkipSerialization } from '../skip-serialization';
import { getInlineStyles } from './style';

export const hasBorderSupport = (type: string | BlockType, feature = 'any'): boolean =>
	hasFeature(type, '__experimentalBorder', feature, ['color', 'radius', 'width', 'style']);

export const getBorderClasses = ({
	borderColor,
	style,
}: BlockAttributeValues): string | undefined =>
	joinClasses(
		(borderColor || style?.border?.color) && 'has-border-color',
		getColorClassName('border-color', borderColor),
	);

/** The colour of a block's border. Its width, style and radius are in the attribute `style`. */
export const border: BlockSupportFeature = {
	hasSupport: (type) => hasBorderSupport(type, 'color'),
	attributeKeys: ['borderColor', 'style'],
	addAttribute: (type) => declareAttributes(type, { borderColor: { type: 'string' } }),
	addSaveProps(props, type, attributes) {
		if (shouldSkipSerialization(type, '__experimentalBorder', 'color')) return;
		props.className = joinClasses(props.className, getBorderClasses(attributes));
	},
};

/** Returns the border's class and style for blocks that save their border on an inner element. */
export const getBorderClassesAndStyles = (attributes: BlockAttributeValues) => ({
	className: getBorderClasses(attributes),
	style: getInlineStyles({ border: attributes.style?.border }),
});
