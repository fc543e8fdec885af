import { useSettings } from '../../edit-context';
import type { PresetFontSize } from '../../store/settings';
import { getFontSizeClass } from '../supports/presets/class-names';
import { getFontSize, getFontSizeObjectByValue } from '../supports/presets/find';
import { createBlockWrapper, usePresetProps } from './preset-pair';
import { useFontSizes } from './use-presets';

interface BlockFontSize extends Partial<PresetFontSize> {
	class?: string;
}

/** Passes the font sizes of the named attributes to a block's view, with a setter for each. */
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
			// Controls may pass a number as a string.
			(value) => getFontSizeObjectByValue(offered, Number(value)).slug,
		);
	}, 'withFontSizes');
