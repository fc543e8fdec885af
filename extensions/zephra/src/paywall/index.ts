/*
 * Describes a block that gates the content below it and can be swapped with the core dividers.
 * `metadata` is plain data whose icon is SVG markup from `iconMarkup`, and `settings` takes the
 * block's name from it. Both directions of the transform read `DIVIDERS`, so a name added there
 * becomes convertible either way.
 */
import { type BlockMetadata, type BlockSettings, createBlock } from '@veltrane/blocks';
import { iconMarkup } from '../registration/block-icon';

export const metadata = {
	apiVersion: 1,
	name: 'zephra/paywall',
	title: 'Paywall',
	description: 'Limit access to the content below this block to chosen subscribers.',
	keywords: [
		'more',
		'email',
		'follow',
		'gated',
		'memberships',
		'newsletter',
		'signin',
		'subscribe',
		'subscription',
		'subscriptions',
	],
	version: '12.5.0',
	textdomain: 'zephra',
	category: 'earn',
	icon: iconMarkup(
		'M4 15.1h16v1.6H4z',
		'M4 19.4h4V21H4z',
		'M10 19.4h4V21h-4z',
		'M16 19.4h4V21h-4z',
		'M11.3 2h1.4v1.3H15v1.4h-4a1 1 0 0 0 0 2h2a2.4 2.4 0 0 1 0 4.8h-.3V13h-1.4v-1.5H9v-1.4h4a1 1 0 0 0 0-2h-2a2.4 2.4 0 0 1 0-4.8h.3z',
	),
	supports: { customClassName: false, html: false, multiple: false },
	parent: ['core/post-content'],
} as const satisfies BlockMetadata;

const DIVIDERS = ['core/more', 'core/nextpage'];

export const settings: BlockSettings = {
	// The block renders nothing into the post's saved content.
	save: () => null,
	transforms: {
		from: [
			{
				type: 'block',
				blocks: DIVIDERS,
				// A divider with a custom link text stays a divider, because a paywall can't keep the text.
				isMatch: ({ customText }) => !customText,
				transform: () => createBlock(metadata.name),
			},
		],
		to: DIVIDERS.map((name) => ({
			type: 'block',
			blocks: [name],
			// Only the name is passed, so nothing of the paywall is carried over.
			transform: () => createBlock(name),
		})),
		supportedMobileTransforms: DIVIDERS,
	},
};
