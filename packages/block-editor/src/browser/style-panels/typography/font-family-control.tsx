import { SelectControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ComponentProps } from 'react';
import { useSettings } from '../../../edit-context';
import type { ByOrigin, Preset } from '../../../styles/config/types';

export type FontFamily = Preset & { fontFamily: string };

export const listFontFamilies = (lists: ByOrigin<Preset> | undefined) =>
	[lists?.default, lists?.theme, lists?.custom].flatMap((list) => list ?? []) as FontFamily[];

interface FontFamilyControlProps extends Partial<ComponentProps<typeof SelectControl<string>>> {
	/** Gets the family as CSS names it, or "" for the default. */
	onChange: (fontFamily: string) => void;
	/** Those of the settings without it. */
	fontFamilies?: readonly FontFamily[];
}

/** The choice of a font; nothing where there is none to choose. */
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
