/** The typography supports of most text blocks. The font size is shown by default. */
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

/** The spacing supports. Their controls are hidden by default. */
export const spacing = {
	margin: true,
	padding: true,
	__experimentalDefaultControls: { margin: false, padding: false },
};
