/** A size that a theme offers by name. */
export interface SpacingSize {
	name?: string | number;
	slug: string | number;
	size?: string | number;
}

const REFERENCE = /var:preset\|spacing\|(.*)/;

/** Whether a length is one of the theme's sizes; "0" counts as one. */
export const isValueSpacingPreset = (value: unknown): value is string =>
	typeof value === 'string' && (value === '0' || REFERENCE.test(value));

/** The length as CSS understands it. */
export function getSpacingPresetCssVar(value: string | undefined): string | undefined {
	const slug = REFERENCE.exec(value ?? '')?.[1];
	return slug ? `var(--vt--preset--spacing--${slug})` : value || undefined;
}

/** The size that a length refers to, nothing when the theme has none such; any other length as it is. */
export function getCustomValueFromPreset(
	value: string | undefined,
	sizes: readonly SpacingSize[],
): SpacingSize['size'] {
	if (!isValueSpacingPreset(value)) {
		return value;
	}
	const slug = REFERENCE.exec(value)?.[1] ?? value;
	return sizes.find((size) => String(size.slug) === slug)?.size;
}
