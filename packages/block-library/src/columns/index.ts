import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { columns as icon } from '@veltrane/icons';
import { clsx } from 'clsx';
import { saveContainer } from '../containers/save';
import { border, containerColor, templateLock } from '../containers/supports';
import { typography } from '../text/supports';
import { deprecated } from './deprecated';
import { transforms } from './transforms';
import { getVariations } from './variations';

export const metadata = {
	apiVersion: 3,
	name: 'core/columns',
	title: 'Columns',
	category: 'design',
	allowedBlocks: ['core/column'],
	description: 'Display content in multiple columns, with blocks added to each column.',
	textdomain: 'default',
	attributes: {
		verticalAlignment: { type: 'string' },
		isStackedOnMobile: { type: 'boolean', default: true },
		templateLock,
	},
	supports: {
		anchor: true,
		align: ['wide', 'full'],
		html: false,
		color: containerColor,
		spacing: {
			blockGap: { __experimentalDefault: '2em', sides: ['horizontal', 'vertical'] },
			margin: ['top', 'bottom'],
			padding: true,
			__experimentalDefaultControls: { padding: true, blockGap: true },
		},
		layout: {
			allowSwitching: false,
			allowInheriting: false,
			allowEditing: false,
			default: { type: 'flex', flexWrap: 'nowrap' },
		},
		__experimentalBorder: border,
		typography,
		interactivity: { clientNavigation: true },
		shadow: true,
	},
	editorStyle: 'vt-block-columns-editor',
	style: 'vt-block-columns',
} as const satisfies BlockMetadata;

export type ColumnsAttributes = AttributesOf<typeof metadata.attributes>;

const paragraph = (content: string) => ({ name: 'core/paragraph', attributes: { content } });

export const settings: BlockSettings<ColumnsAttributes> = {
	icon,
	get example() {
		const columns = [
			[
				paragraph(__('Lorem ipsum dolor sit amet, consectetur adipiscing elit.')),
				{ name: 'core/image', attributes: { url: 'https://example.com/images/harbour.jpg' } },
				paragraph(__('Sed do eiusmod tempor incididunt ut labore.')),
			],
			[
				paragraph(__('Ut enim ad minim veniam, quis nostrud exercitation.')),
				paragraph(__('Duis aute irure dolor in voluptate velit esse.')),
			],
		];
		return {
			viewportWidth: 600,
			innerBlocks: columns.map((innerBlocks) => ({ name: 'core/column', innerBlocks })),
		};
	},
	get variations() {
		return getVariations();
	},
	transforms,
	deprecated,
	save: ({ attributes: { isStackedOnMobile, verticalAlignment } }) =>
		saveContainer({
			className: clsx(
				verticalAlignment && `are-vertically-aligned-${verticalAlignment}`,
				isStackedOnMobile === false && 'is-not-stacked-on-mobile',
			),
		}),
};
