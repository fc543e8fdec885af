import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { search as icon } from '@veltrane/icons';
import { typography } from '../text/supports';

export const metadata = {
	apiVersion: 3,
	name: 'core/search',
	title: 'Search',
	category: 'widgets',
	description: 'Help visitors find your content.',
	keywords: ['find'],
	textdomain: 'default',
	attributes: {
		label: { type: 'string', __experimentalRole: 'content' },
		showLabel: { type: 'boolean', default: true },
		placeholder: { type: 'string', default: '', __experimentalRole: 'content' },
		width: { type: 'number' },
		widthUnit: { type: 'string' },
		buttonText: { type: 'string', __experimentalRole: 'content' },
		buttonPosition: { type: 'string', default: 'button-outside' },
		buttonUseIcon: { type: 'boolean', default: false },
		query: { type: 'object', default: {} },
		isSearchFieldHidden: { type: 'boolean', default: false },
	},
	supports: {
		align: ['left', 'center', 'right'],
		color: {
			gradients: true,
			__experimentalSkipSerialization: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		interactivity: true,
		typography: {
			...typography,
			__experimentalSkipSerialization: true,
			__experimentalSelector:
				'.vt-block-search__label, .vt-block-search__input, .vt-block-search__button',
		},
		__experimentalBorder: {
			color: true,
			radius: true,
			width: true,
			__experimentalSkipSerialization: true,
			__experimentalDefaultControls: { color: true, radius: true, width: true },
		},
		html: false,
	},
} as const satisfies BlockMetadata;

export type SearchAttributes = AttributesOf<typeof metadata.attributes>;

const getFirstTexts = () => ({ buttonText: __('Search'), label: __('Search') });

export const settings: BlockSettings<SearchAttributes> = {
	icon,
	get example() {
		return { attributes: getFirstTexts(), viewportWidth: 400 };
	},
	get variations() {
		return [{ name: 'default', isDefault: true, attributes: getFirstTexts() }];
	},
};
