import { hasBlockSupport } from '@veltrane/blocks';
import { type BlockSupportFeature, declareAttributes } from '../feature';

/** Makes a feature that saves one text as an HTML attribute of the block's outermost element. */
const inRoot = (key: string, attribute: string): BlockSupportFeature => ({
	hasSupport: (type) => hasBlockSupport(type, key),
	attributeKeys: [key],
	addAttribute: (type) =>
		declareAttributes(type, {
			[key]: { type: 'string', source: 'attribute', attribute, selector: '*' },
		}),
	addSaveProps(props, _type, attributes) {
		props[attribute] = attributes[key];
	},
});

/** The block's `id`, to which links can lead. */
export const anchor = inRoot('anchor', 'id');

/** The block's name for screen readers. */
export const ariaLabel = inRoot('ariaLabel', 'aria-label');
