/*
 * Defines the general social icon block, with a variation for each service. The block types of the
 * single services are built from this metadata, with a name of their own and with the inserter
 * turned on, so a change to the attributes or the context reaches them too.
 */
import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { share as icon } from '@veltrane/icons';
import { getServices } from './services';

export const metadata = {
	apiVersion: 3,
	name: 'core/social-link',
	title: 'Social Icon',
	category: 'widgets',
	parent: ['core/social-links'],
	description: 'Display an icon linking to a social profile or site.',
	textdomain: 'default',
	attributes: {
		url: { type: 'string' },
		service: { type: 'string' },
		label: { type: 'string' },
		rel: { type: 'string' },
	},
	usesContext: [
		'openInNewTab',
		'showLabels',
		'iconColor',
		'iconColorValue',
		'iconBackgroundColor',
		'iconBackgroundColorValue',
	],
	supports: {
		reusable: false,
		html: false,
		interactivity: { clientNavigation: true },
		// The inserter offers a block type for each service instead.
		inserter: false,
	},
	editorStyle: 'vt-block-social-link-editor',
} as const satisfies BlockMetadata;

export type SocialLinkAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<SocialLinkAttributes> = {
	icon,
	// A getter, so that the list is fetched when the variations are read and not when this module
	// loads. The titles then follow the language of that moment.
	get variations() {
		return getServices().map(({ name, title, icon }) => ({
			name,
			title,
			icon,
			attributes: { service: name },
			isActive: ['service'],
		}));
	},
};
