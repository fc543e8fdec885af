import { getSpacingPresetCssVar } from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { resizeCornerNE as icon } from '@veltrane/icons';
import { deprecated } from './deprecated';

export const metadata = {
	apiVersion: 3,
	name: 'core/spacer',
	title: 'Spacer',
	category: 'design',
	description: 'Add white space between blocks and customize its height.',
	textdomain: 'default',
	attributes: {
		height: { type: 'string', default: '100px' },
		width: { type: 'string' },
	},
	usesContext: ['orientation'],
	supports: {
		anchor: true,
		spacing: {
			margin: ['top', 'bottom'],
			__experimentalDefaultControls: { margin: true },
		},
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type SpacerAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<SpacerAttributes> = {
	outline: 'none',
	icon,
	deprecated,
	save({ attributes: { height, width } }) {
		const style = { height: getSpacingPresetCssVar(height), width: getSpacingPresetCssVar(width) };
		return <div {...getBlockProps({ style, 'aria-hidden': true })} />;
	},
};
