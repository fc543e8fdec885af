/*
 * Offers a palette, a gradient picker or both in tabs, depending on the handlers, presets and
 * options it has. The caller's props are laid over the settings first, and the result decides
 * which halves exist. The component holds no value itself: choices go to the handlers, and the
 * selection comes back through `colorValue` and `gradientValue`.
 */
import {
	BaseControl,
	ColorPalette,
	GradientPicker,
	type GradientPickerProps,
	type PaletteColors,
	Tabs,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { useSettings } from '../../../edit-context';

export interface ColorGradientControlProps {
	colors?: PaletteColors;
	gradients?: GradientPickerProps['gradients'];
	disableCustomColors?: boolean;
	disableCustomGradients?: boolean;
	colorValue?: string;
	gradientValue?: string;
	/**
	 * Without this handler there is no palette, even if colours exist. The same holds for
	 * `onGradientChange` and the gradients.
	 */
	onColorChange?: (color?: string) => void;
	onGradientChange?: (gradient?: string) => void;
	label?: string;
	showTitle?: boolean;
	clearable?: boolean;
	enableAlpha?: boolean;
	headingLevel?: number;
	className?: string;
}

const PANEL = 'block-editor-color-gradient-control__panel';

function useOffered() {
	// The names must stay in the order of the paths below, as the values are matched by position.
	const [colors, gradients, custom, customGradient] = useSettings(
		'color.palette',
		'color.gradients',
		'color.custom',
		'color.customGradient',
	) as [PaletteColors?, GradientPickerProps['gradients']?, boolean?, boolean?];
	// The settings allow custom values, while the props forbid them. A missing setting therefore
	// counts as forbidden.
	return {
		colors,
		gradients,
		disableCustomColors: !custom,
		disableCustomGradients: !customGradient,
	};
}

/**
 * The choice of a colour or a gradient, which replace each other. Palettes and options that the caller omits
 * are taken from the settings.
 */
export function ColorGradientControl(props: ColorGradientControlProps) {
	// A prop that is passed as undefined also overrides the setting; only an omitted one falls
	// back to it.
	const {
		colors,
		gradients,
		disableCustomColors,
		disableCustomGradients,
		colorValue,
		gradientValue,
		onColorChange,
		onGradientChange,
		label,
		showTitle = true,
		clearable,
		enableAlpha,
		headingLevel,
		className,
	} = { ...useOffered(), ...props };
	// A palette needs a preset or the permission for custom colours. With no colours and
	// `disableCustomColors` true there would be nothing to choose, so the handler is dropped and
	// the palette with it.
	const setColor = colors?.length || !disableCustomColors ? onColorChange : undefined;
	const setGradient = gradients?.length || !disableCustomGradients ? onGradientChange : undefined;
	if (!setColor && !setGradient) return null;

	const palette = setColor && (
		<ColorPalette
			{...{ colors, disableCustomColors, clearable, enableAlpha, headingLevel }}
			value={colorValue}
			onChange={(color) => {
				setColor(color);
				// Clears the gradient, as the two replace each other. This is skipped if gradients
				// aren't offered.
				setGradient?.();
			}}
		/>
	);
	const picker = setGradient && (
		<GradientPicker
			{...{ gradients, disableCustomGradients, clearable, headingLevel }}
			value={gradientValue}
			onChange={(gradient) => {
				setGradient(gradient);
				setColor?.();
			}}
		/>
	);
	// With both halves, the tab of the gradient opens first if there is a gradient value. With one
	// half, the tabs are left out.
	return (
		<BaseControl className={clsx('block-editor-color-gradient-control', className)}>
			<fieldset className="block-editor-color-gradient-control__fieldset">
				{showTitle && (
					<legend>
						<div className="block-editor-color-gradient-control__color-indicator">
							<BaseControl.VisualLabel>{label}</BaseControl.VisualLabel>
						</div>
					</legend>
				)}
				<VStack spacing={1}>
					{palette && picker ? (
						<Tabs defaultTabId={gradientValue ? 'gradient' : 'color'}>
							<Tabs.TabList aria-label={label}>
								<Tabs.Tab tabId="color">{__('Color')}</Tabs.Tab>
								<Tabs.Tab tabId="gradient">{__('Gradient')}</Tabs.Tab>
							</Tabs.TabList>
							<Tabs.TabPanel tabId="color" className={PANEL}>
								{palette}
							</Tabs.TabPanel>
							<Tabs.TabPanel tabId="gradient" className={PANEL}>
								{picker}
							</Tabs.TabPanel>
						</Tabs>
					) : (
						<div className={PANEL}>{palette ?? picker}</div>
					)}
				</VStack>
			</fieldset>
		</BaseControl>
	);
}
