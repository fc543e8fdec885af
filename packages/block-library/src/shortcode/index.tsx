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

/** Written as it is, a block's comment in the text would end this block or begin another. */
const OPENS_DELIMITER = /<(?=!--\s+\/?vt:)/g;

export const settings: BlockSettings<ShortcodeAttributes> = {
	icon,
	transforms: {},
	save: ({ attributes: { text } }) => <RawHTML>{text?.replace(OPENS_DELIMITER, '&lt;')}</RawHTML>,
};
