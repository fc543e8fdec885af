import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import { useGlobalStyles, useMultipleOriginColorsAndGradients } from '../../styles/global-styles';
import { InspectorControls } from '../inspector-controls';
import {
	hasBackgroundColorSupport,
	hasGradientSupport,
	hasTextColorSupport,
} from '../../styles/supports/features/color';
import { type ColorPart, getBlockColor, setBlockColors } from './block-colors';
import { ContrastChecker } from './contrast-checker';
import { type ColorSetting, PanelColorGradientSettings } from './panel-color-settings';

/** Of the core's blocks, only buttons are drawn with a gradient on a phone. */
const canShowGradient = (name: string): boolean =>
	!name.startsWith('core/') || name === 'core/button';

export interface StylePanelProps {
	name: string;
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

/** The colours of a block's text and background, in its settings. */
export function ColorPanel({ name, attributes, setAttributes }: StylePanelProps): ReactNode {
	const [isTextOn, isBackgroundOn] = useSettings('color.text', 'color.background');
	const choice = useMultipleOriginColorsAndGradients();
	const { color, backgroundColor, baseColors } = useGlobalStyles();

	const type = getBlockType(name);
	if (!type) return null;
	const presets = {
		colors: choice.colors.flatMap(({ colors }) => colors),
		gradients: choice.gradients.flatMap(({ gradients }) => gradients),
	};
	const hasColors = presets.colors.length > 0 || !choice.disableCustomColors;
	const hasGradients =
		hasGradientSupport(type) &&
		canShowGradient(name) &&
		(presets.gradients.length > 0 || !choice.disableCustomGradients);
	const colorOf = (part: ColorPart) => getBlockColor(attributes, part, presets);
	const choose = (colors: Partial<Record<ColorPart, string>>) =>
		setAttributes(setBlockColors(attributes, colors, presets));

	const settings: ColorSetting[] = [];
	if (isTextOn && hasTextColorSupport(type) && hasColors) {
		settings.push({
			label: __('Text'),
			colorValue: colorOf('text'),
			onColorChange: (text) => choose({ text }),
			onColorCleared: () => choose({ text: undefined }),
		});
	}
	if (isBackgroundOn && hasBackgroundColorSupport(type) && (hasColors || hasGradients)) {
		settings.push({
			label: __('Background'),
			colorValue: colorOf('background'),
			gradientValue: colorOf('gradient'),
			onColorChange: (background) => choose({ background, gradient: undefined }),
			onGradientChange: hasGradients
				? (gradient) => choose({ background: undefined, gradient })
				: undefined,
			onColorCleared: () => choose({ background: undefined, gradient: undefined }),
		});
	}
	return (
		settings.length > 0 && (
			<InspectorControls>
				<PanelColorGradientSettings title={__('Color')} settings={settings}>
					<ContrastChecker
						textColor={color}
						fallbackTextColor={baseColors?.color?.text}
						backgroundColor={backgroundColor}
						fallbackBackgroundColor={baseColors?.color?.background}
					/>
				</PanelColorGradientSettings>
			</InspectorControls>
		)
	);
}
