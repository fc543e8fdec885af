import { type ParamListBase, useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { ColorControl, type ColorSettingsParams, PanelBody } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { __, _x, sprintf } from '@veltrane/i18n';
import { type ReactNode, useRef } from 'react';
import { blockSettingsScreens } from '../block-settings-sheet/screens';
import { useMobileGlobalStylesColors } from '../../styles/global-styles';

/** A setting for a colour. If it has `onGradientChange`, the user can choose a gradient too. */
export interface ColorSetting extends Pick<
	ColorSettingsParams,
	'colorValue' | 'gradientValue' | 'onColorChange' | 'onGradientChange' | 'onColorCleared'
> {
	label: string;
	/**
	 * Restores exactly the value that was stored when this object was created. Setting the same colour again
	 * could store another preset, as a theme can have two presets with one colour.
	 */
	onColorRestored?: () => void;
}

/** The row shows the colour as a swatch, which screen readers can't read, so the label names it. */
const getSpokenLabel = (label: string, value = __('Gradient')): string =>
	/* translators: accessibility text. 1: the row's label. 2: its value. */
	sprintf(_x('%1$s, %2$s', 'inline textinput cell'), label, value);

/** The row of a colour setting. It opens the screen for colours, which all blocks share. */
function ColorCell(setting: ColorSetting): ReactNode {
	const { label, colorValue, gradientValue, onGradientChange } = setting;
	const { navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	const color = gradientValue || colorValue;
	const name = useMobileGlobalStylesColors().find((known) => known.color === color)?.name;
	/**
	 * The colour from when the screen was opened. If the user chooses that again, the former value is
	 * restored exactly.
	 */
	const before = useRef<{ color?: string; restore?: () => void; isChanged?: boolean }>({});
	const take = <Value extends string | undefined>(
		value: Value,
		change: ((value: Value) => void) | undefined,
	) => {
		const { color: first, restore, isChanged } = before.current;
		before.current.isChanged = value !== first;
		if (value !== first) change?.(value);
		else if (isChanged) (restore ?? change)?.(value);
	};
	// The colour screen keeps the functions that it was opened with. With `useEvent`, these still call the
	// handlers of the latest render.
	const changeColor = useEvent((value?: string) => take(value, setting.onColorChange));
	const changeGradient = useEvent((value: string) => take(value, onGradientChange));
	const clearColor = useEvent(() => {
		before.current.isChanged = true;
		setting.onColorCleared?.();
	});
	const open = () => {
		before.current = { color, restore: setting.onColorRestored };
		navigate(blockSettingsScreens.color, {
			label,
			colorValue: color,
			gradientValue,
			onColorChange: changeColor,
			onGradientChange: onGradientChange && changeGradient,
			onColorCleared: clearColor,
		});
	};
	return (
		<ColorControl
			label={label}
			color={color}
			accessibilityLabel={
				color && getSpokenLabel(label, name ?? (gradientValue ? undefined : colorValue))
			}
			onPress={open}
		/>
	);
}

interface PanelColorGradientSettingsProps {
	title?: string;
	settings: readonly (ColorSetting | undefined)[];
	/** Shown below the rows, such as a warning about the contrast. */
	children?: ReactNode;
}

/** A section of a block's settings with a row for each colour. */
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

/** Like `PanelColorGradientSettings`, but for plain colours, each with a `value` and an `onChange`. */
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
