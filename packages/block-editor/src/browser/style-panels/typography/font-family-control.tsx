import { SelectControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ComponentProps } from 'react';
import { useSettings } from '../../../edit-context';
import type { ByOrigin, Preset } from '../../../styles/config/types';

export type FontFamily = Preset & { fontFamily: string };

export const listFontFamilies = (lists: ByOrigin<Preset> | undefined) =>
	[lists?.default, lists?.theme, lists?.custom].flatMap((list) => list ?? []) as FontFamily[];

interface FontFamilyControlProps extends Partial<ComponentProps<typeof SelectControl<string>>> {
	/** Called with the CSS value of the chosen font, or with "" for the default. */
	onChange: (fontFamily: string) => void;
	/** The fonts to choose from. By default, those of the settings. */
	fontFamilies?: readonly FontFamily[];
}

/** The choice of a font. Renders nothing if there are no fonts to choose from. */
export function FontFamilyControl({ fontFamilies, value = '', ...props }: FontFamilyControlProps) {
	const [setting] = useSettings('typography.fontFamilies') as [(ByOrigin<Preset> | FontFamily[])?];
	const families = fontFamilies ?? (Array.isArray(setting) ? setting : listFontFamilies(setting));
	if (families.length === 0) return null;
	const options = [
		{ value: '', label: __('Default') },
		...families.map(({ fontFamily, name }) => ({ value: fontFamily, label: name || fontFamily })),
	];
	return <SelectControl label={__('Font')} options={options} value={value} {...props} />;
}
