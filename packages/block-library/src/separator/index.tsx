import { getColorClassName, getColorClassesAndStyles } from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { separator as icon } from '@veltrane/icons';
import { clsx } from 'clsx';
import { deprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/separator',
	title: 'Separator',
	category: 'design',
	description: 'Create a break between ideas or sections with a horizontal separator.',
	keywords: ['horizontal-line', 'hr', 'divider'],
	textdomain: 'default',
	// The value "css" marks separators from earlier versions, whose opacity was set by style sheets and not
	// by their colour.
	attributes: { opacity: { type: 'string', default: 'alpha-channel' } },
	supports: {
		anchor: true,
		align: ['center', 'wide', 'full'],
		color: {
			enableContrastChecker: false,
			__experimentalSkipSerialization: true,
			gradients: true,
			background: true,
			text: false,
			__experimentalDefaultControls: { background: true },
		},
		spacing: { margin: ['top', 'bottom'] },
		interactivity: { clientNavigation: true },
	},
	styles: [
		{ name: 'default', label: 'Default', isDefault: true },
		{ name: 'wide', label: 'Wide Line' },
		{ name: 'dots', label: 'Dots' },
	],
} as const satisfies BlockMetadata;

export type SeparatorAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<SeparatorAttributes> = {
	icon,
	example: { attributes: { className: 'is-style-wide' } },
	transforms,
	deprecated,
	save({ attributes }) {
		const { backgroundColor, opacity, style } = attributes;
		const ownColor: string | undefined = style?.color?.background;
		const colorClass = getColorClassName('color', backgroundColor);
		const colors = getColorClassesAndStyles(attributes);
		const className = clsx(
			{ 'has-text-color': backgroundColor || ownColor },
			colorClass,
			{
				'has-css-opacity': opacity === 'css',
				'has-alpha-channel-opacity': opacity === 'alpha-channel',
			},
			colors.className,
		);
		const { backgroundColor: line } = colors.style;
		return (
			<hr
				{...getBlockProps({
					className,
					style: { backgroundColor: line, color: colorClass ? undefined : line },
				})}
			/>
		);
	},
};
