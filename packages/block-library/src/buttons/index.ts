import type { BlockMetadata, BlockSettings, SupportAttributes } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { buttons as icon } from '@veltrane/icons';
import { getCustomFontSizeClass } from '../button/markup';
import { saveContainer } from '../containers/save';
import { typography } from '../text/supports';
import { deprecated, supports } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/buttons',
	title: 'Buttons',
	category: 'design',
	allowedBlocks: ['core/button'],
	description: 'Prompt visitors to take action with a group of button-style links.',
	keywords: ['link'],
	textdomain: 'default',
	supports: {
		...supports,
		html: false,
		typography,
		layout: { allowSwitching: false, allowInheriting: false, default: { type: 'flex' } },
		interactivity: { clientNavigation: true },
	},
	editorStyle: 'vt-block-buttons-editor',
	style: 'vt-block-buttons',
} as const satisfies BlockMetadata;

export const settings: BlockSettings<SupportAttributes> = {
	icon,
	get example() {
		return {
			innerBlocks: [__('Find out more'), __('Contact us')].map((text) => ({
				name: 'core/button',
				attributes: { text },
			})),
		};
	},
	transforms,
	deprecated,
	save: ({ attributes }) => saveContainer({ className: getCustomFontSizeClass(attributes) }),
};
