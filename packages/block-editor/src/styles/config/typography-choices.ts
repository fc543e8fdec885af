import type { SettingsTree } from './types';

const hasAny = (...lists: (readonly unknown[] | undefined | false)[]) =>
	lists.some((list) => list && list.length > 0);

/** Returns which typography styles the settings let the user choose. */
export function getTypographyChoices(settings: SettingsTree | undefined) {
	const { fontFamilies: families, fontSizes: sizes, ...flags } = settings?.typography ?? {};
	const defaultSizes = flags.defaultFontSizes !== false && sizes?.default;
	return {
		fontFamily: hasAny(families?.default, families?.theme, families?.custom),
		fontSize: hasAny(defaultSizes, sizes?.theme, sizes?.custom) || Boolean(flags.customFontSize),
		fontAppearance: Boolean(flags.fontStyle || flags.fontWeight),
		lineHeight: Boolean(flags.lineHeight),
		letterSpacing: Boolean(flags.letterSpacing),
		textColumns: Boolean(flags.textColumns),
		textDecoration: Boolean(flags.textDecoration),
		writingMode: Boolean(flags.writingMode),
		textTransform: Boolean(flags.textTransform),
	};
}

export const useHasTypographyPanel = (settings: SettingsTree | undefined): boolean =>
	Object.values(getTypographyChoices(settings)).includes(true);
