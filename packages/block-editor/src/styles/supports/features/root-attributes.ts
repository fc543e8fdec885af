import { hasBlockSupport } from '@veltrane/blocks';
import { type BlockSupportFeature, declareAttributes } from '../feature';

/** A text that blocks hold in an attribute of their outermost element. */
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

/** The name by which links find a block. */
export const anchor = inRoot('anchor', 'id');

/** What a block is called by those who read the page aloud. */
export const ariaLabel = inRoot('ariaLabel', 'aria-label');
