import { type ParamListBase, useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { ColorControl, type ColorSettingsParams, PanelBody } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import type { ReactNode } from 'react';
import { blockSettingsScreens } from '../block-settings-sheet/screens';

/** A colour that can be changed, or a gradient where somebody takes one. */
export interface ColorSetting extends Pick<
	ColorSettingsParams,
	'colorValue' | 'gradientValue' | 'onColorChange' | 'onGradientChange' | 'onColorCleared'
> {
	label: string;
}

/** The row of a colour; it leads to the screen on which all blocks' colours are changed. */
function ColorCell(setting: ColorSetting): ReactNode {
	const { label, colorValue, gradientValue, onGradientChange } = setting;
	const { navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	const color = gradientValue || colorValue;
	// That screen keeps what it is opened with, while every change makes new handlers.
	const changeColor = useEvent((value?: string) => setting.onColorChange?.(value));
	const changeGradient = useEvent((value: string) => onGradientChange?.(value));
	const clearColor = useEvent(() => setting.onColorCleared?.());
	return (
		<ColorControl
			label={label}
			color={color}
			onPress={() =>
				navigate(blockSettingsScreens.color, {
					label,
					colorValue: color,
					gradientValue,
					onColorChange: changeColor,
					onGradientChange: onGradientChange && changeGradient,
					onColorCleared: clearColor,
				})
			}
		/>
	);
}

interface PanelColorGradientSettingsProps {
	title?: string;
	settings: readonly (ColorSetting | undefined)[];
	/** What is to say of the colours. */
	children?: ReactNode;
}

/** A section of a block's settings with a row for each of its colours. */
export const PanelColorGradientSettings = ({
	title,
	settings,
	children,
}: PanelColorGradientSettingsProps): ReactNode => (
	<>
		<PanelBody title={title}>
			{settings.map(
				(setting) => setting && <ColorCell key={`color-setting-${setting.label}`} {...setting} />,
			)}
		</PanelBody>
		<PanelBody>{children}</PanelBody>
	</>
);

interface PlainColorSetting extends Omit<ColorSetting, 'colorValue' | 'onColorChange'> {
	value?: string;
	onChange?: ColorSetting['onColorChange'];
}

interface PanelColorSettingsProps extends Omit<PanelColorGradientSettingsProps, 'settings'> {
	colorSettings: readonly (PlainColorSetting | undefined)[];
}

/** The same for colours that are told by a value and what to do when it changes. */
export const PanelColorSettings = ({
	colorSettings,
	...props
}: PanelColorSettingsProps): ReactNode => (
	<PanelColorGradientSettings
		settings={colorSettings.map(
			(setting) =>
				setting && {
					...setting,
					colorValue: setting.value,
					onColorChange: setting.onChange,
				},
		)}
		{...props}
	/>
);
