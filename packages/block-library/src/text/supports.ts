/** What may be said of the type of most texts, with their size at hand. */
export const typography = {
	fontSize: true,
	lineHeight: true,
	__experimentalFontFamily: true,
	__experimentalFontWeight: true,
	__experimentalFontStyle: true,
	__experimentalTextTransform: true,
	__experimentalTextDecoration: true,
	__experimentalLetterSpacing: true,
	__experimentalDefaultControls: { fontSize: true },
};

export const color = {
	gradients: true,
	link: true,
	__experimentalDefaultControls: { background: true, text: true },
};

/** The room around and inside, for those who look for it. */
export const spacing = {
	margin: true,
	padding: true,
	__experimentalDefaultControls: { margin: false, padding: false },
};
