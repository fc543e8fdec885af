import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { useHasBackgroundPanel, useHasTextPanel } from '../../styles/config/color-choices';
import { useColorsPerOrigin, useGradientsPerOrigin } from '../../styles/config/origins';
import type { SettingsTree, StyleTree } from '../../styles/config/types';
import type { MergedStyle } from '../../styles/global-styles';
import {
	type ColorPart,
	type StoredColors,
	getShownColor,
	toStoredColors,
	withColors,
} from './block-colors';
import { ContrastChecker } from './contrast-checker';
import { type ColorSetting, PanelColorGradientSettings } from './panel-color-settings';

interface ColorPanelProps {
	value?: StyleTree;
	onChange: (style: StyleTree) => void;
	settings: SettingsTree;
	/** The text and background colours with which the post currently shows the block. */
	shown: MergedStyle;
}

/** The settings for the text and background colours of a style. */
export function ColorPanel({ value, onChange, settings, shown }: ColorPanelProps): ReactNode {
	const { color, backgroundColor, baseColors } = shown;
	const offered = [
		...useColorsPerOrigin(settings).flatMap(({ colors }) => colors),
		...useGradientsPerOrigin(settings).flatMap(({ gradients }) => gradients),
	];
	const colorOf = (part: ColorPart) => getShownColor(value, part, settings);
	const store = useEvent((colors: StoredColors) => onChange(withColors(value, colors)));
	const choose = (colors: Partial<Record<ColorPart, string>>) =>
		store(toStoredColors(colors, offered, settings));
	// False if the block can't show a gradient. The contrast is then checked even if a gradient is stored.
	const showsGradients = !Array.isArray(settings.color?.gradients);
	const stored: StoredColors = value?.color ?? {};

	const rows: ColorSetting[] = [];
	if (useHasTextPanel(settings)) {
		rows.push({
			label: __('Text'),
			colorValue: colorOf('text'),
			onColorChange: (text) => choose({ text }),
			onColorCleared: () => choose({ text: undefined }),
			onColorRestored: () => store({ text: stored.text }),
		});
	}
	if (useHasBackgroundPanel(settings)) {
		rows.push({
			label: __('Background'),
			colorValue: colorOf('background'),
			gradientValue: colorOf('gradient'),
			onColorChange: (background) => choose({ background, gradient: undefined }),
			onGradientChange: showsGradients
				? (gradient) => choose({ background: undefined, gradient })
				: undefined,
			onColorCleared: () => choose({ background: undefined, gradient: undefined }),
			onColorRestored: () => store({ background: stored.background, gradient: stored.gradient }),
		});
	}
	return (
		<PanelColorGradientSettings title={__('Color')} settings={rows}>
			{!(showsGradients && colorOf('gradient')) && (
				<ContrastChecker
					textColor={color}
					fallbackTextColor={baseColors?.color?.text}
					backgroundColor={backgroundColor}
					fallbackBackgroundColor={baseColors?.color?.background}
				/>
			)}
		</PanelColorGradientSettings>
	);
}
