import { type BlockAttributeValues, getBlockSupport } from '@veltrane/blocks';
import { getColorClassName, joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';
import { shouldSkipSerialization } from '../skip-serialization';
import { getInlineStyles } from './style';

const getClasses = ({ borderColor, style }: BlockAttributeValues): string | undefined =>
	joinClasses(
		(borderColor || style?.border?.color) && 'has-border-color',
		getColorClassName('border-color', borderColor),
	);

/** The colour of the line round a block. Its other properties are all in the style. */
export const border: BlockSupportFeature = {
	hasSupport(type) {
		const support = getBlockSupport(type, '__experimentalBorder') as true | { color?: boolean };
		return support === true || Boolean(support?.color);
	},
	attributeKeys: ['borderColor', 'style'],
	addAttribute: (type) => declareAttributes(type, { borderColor: { type: 'string' } }),
	addSaveProps(props, type, attributes) {
		if (shouldSkipSerialization(type, '__experimentalBorder', 'color')) return;
		props.className = joinClasses(props.className, getClasses(attributes));
	},
};

/** For blocks that save their border on an element inside. */
export const getBorderClassesAndStyles = (attributes: BlockAttributeValues) => ({
	className: getClasses(attributes),
	style: getInlineStyles({ border: attributes.style?.border }),
});
