const FONTS: Readonly<Record<string, string>> = {
	'default.fontFamily':
		"system-ui, -apple-system, 'Segoe UI', Roboto, Ubuntu, Cantarell, 'Helvetica Neue', sans-serif",
	'default.fontSize': '13px',
	'helpText.fontSize': '12px',
	mobileTextMinFontSize: '16px',
};

/** Returns a value of the font table, or an empty string for an unknown key. */
export const font = (key: string): string => FONTS[key] ?? '';

export const baseLabelTypography =
	'font-size:11px;font-weight:500;line-height:1.4;text-transform:uppercase;';
