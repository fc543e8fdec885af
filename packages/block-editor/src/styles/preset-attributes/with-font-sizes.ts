import { useSettings } from '../../edit-context';
import type { PresetFontSize } from '../../store/settings';
import { getFontSizeClass } from '../supports/presets/class-names';
import { getFontSize, getFontSizeObjectByValue } from '../supports/presets/find';
import { createBlockWrapper, usePresetProps } from './preset-pair';
import { useFontSizes } from './use-presets';

interface BlockFontSize extends Partial<PresetFontSize> {
	class?: string;
}

/** Gives the view of a block the font sizes that its attributes hold, and setters for them. */
export const withFontSizes = <Name extends string>(...names: Name[]) =>
	createBlockWrapper((props) => {
		const fontSizes = useFontSizes();
		const [offered] = useSettings('typography.fontSizes') as [PresetFontSize[]?];
		return usePresetProps(
			names,
			props,
			fontSizes,
			(_name, slug, custom): BlockFontSize => ({
				...getFontSize(fontSizes, slug, custom),
				class: getFontSizeClass(slug),
			}),
			// Controls give numbers as texts.
			(value) => getFontSizeObjectByValue(offered, Number(value)).slug,
		);
	}, 'withFontSizes');
