import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { share as icon } from '@veltrane/icons';
import type { BlockModel } from '../registration/block-model';
import { getNameBySite, getServices } from './services';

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
	supports: { reusable: false, html: false, interactivity: { clientNavigation: true } },
	editorStyle: 'vt-block-social-link-editor',
} as const satisfies BlockMetadata;

export type SocialLinkAttributes = AttributesOf<typeof metadata.attributes>;

/** What stands before a service's name in that of its block type. */
export const SERVICE_PREFIX = `${metadata.name}-`;

export const settings: BlockSettings<SocialLinkAttributes> = {
	icon,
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

/** A block type for each service, by their titles: these are what the inserter offers. */
export const getServiceModels = (): BlockModel[] =>
	[...getServices()]
		.sort((one, other) => one.title.localeCompare(other.title))
		.map(({ name, icon }) => ({
			metadata: { ...metadata, name: SERVICE_PREFIX + name },
			settings: {
				get title() {
					return getNameBySite(name);
				},
				icon: icon(),
				variations: [],
			},
		}));
