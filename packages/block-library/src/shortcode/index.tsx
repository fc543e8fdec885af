import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { shortcode as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';

export const metadata = {
	apiVersion: 3,
	name: 'core/shortcode',
	title: 'Shortcode',
	category: 'widgets',
	description: 'Insert additional custom elements with a Veltrane shortcode.',
	textdomain: 'default',
	attributes: { text: { type: 'string', source: 'raw' } },
	supports: { className: false, customClassName: false, html: false },
} as const satisfies BlockMetadata;

export type ShortcodeAttributes = AttributesOf<typeof metadata.attributes>;

/**
 * Matches the beginning of a block's comment in the text. Without escaping, such a comment would end this
 * block or begin another block.
 */
const OPENS_DELIMITER = /<(?=!--\s+\/?vt:)/g;
const ESCAPED_DELIMITER = /&lt;(?=!--\s+\/?vt:)/g;

const save: BlockSettings<ShortcodeAttributes>['save'] = ({ attributes: { text } }) => (
	<RawHTML>{text?.replace(OPENS_DELIMITER, '&lt;')}</RawHTML>
);

export const settings: BlockSettings<ShortcodeAttributes> = {
	icon,
	transforms: {},
	save,
	deprecated: [
		{
			// This isn't an earlier version. It reads the current markup, and resolves the escaping.
			attributes: metadata.attributes,
			supports: metadata.supports,
			save,
			isEligible: (_attributes, _innerBlocks, { block }) =>
				String(block.attributes.text).search(ESCAPED_DELIMITER) >= 0,
			migrate: ({ text }) => ({ text: String(text).replace(ESCAPED_DELIMITER, '<') }),
		},
	],
};
