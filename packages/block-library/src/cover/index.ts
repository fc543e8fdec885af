import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { cover as icon } from '@veltrane/icons';
import { SAMPLE_PICTURE } from '../media/sample-picture';
import { deprecated } from './deprecated';
import { hasBackground, saveCover } from './markup';
import { type CoverAttributes, attributes, supports } from './schema';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/cover',
	title: 'Cover',
	category: 'media',
	description: 'Add an image or video with a text overlay.',
	textdomain: 'default',
	usesContext: ['postId', 'postType'],
	attributes,
	supports,
	editorStyle: 'vt-block-cover-editor',
	style: 'vt-block-cover',
} as const satisfies BlockMetadata;

export const settings: BlockSettings<CoverAttributes> = {
	outline: 'none',
	showsItself: hasBackground,
	icon,
	get example() {
		const title = {
			content: `<strong>${__('Sunrise')}</strong>`,
			align: 'center',
			style: { typography: { fontSize: 48 }, color: { text: 'white' } },
		};
		return {
			attributes: {
				customOverlayColor: '#065174',
				isUserOverlayColor: true,
				dimRatio: 40,
				url: SAMPLE_PICTURE,
			},
			innerBlocks: [{ name: 'core/paragraph', attributes: title }],
		};
	},
	get variations() {
		return [
			{
				name: 'cover',
				title: __('Cover'),
				description: __('Add an image or video with a text overlay.'),
				attributes: { layout: { type: 'constrained' } },
				isDefault: true,
				icon,
			},
		];
	},
	transforms,
	deprecated,
	save: ({ attributes: cover }) => saveCover(cover),
};
