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
	const slug = getSpacingPresetSlug(value);
	return sizes.find((size) => String(size.slug) === slug)?.size;
}

/** The slug that a length refers to; "0" and "default" are their own. */
export const getSpacingPresetSlug = (value: string | undefined): string | undefined =>
	value === '0' || value === 'default' ? value : REFERENCE.exec(value ?? '')?.[1] || undefined;

/** The reference to the first of the theme's sizes that is this length; without one, the length. */
export function getPresetValueFromCustomValue(
	value: string | undefined,
	sizes: readonly SpacingSize[],
): string | undefined {
	if (!value || isValueSpacingPreset(value)) return value;
	const slug = sizes.find(({ size }) => String(size) === String(value))?.slug;
	return slug ? `var:preset|spacing|${slug}` : value;
}

/** Where a length stands among the theme's sizes; not a number for one that is none of them. */
export function getSliderValueFromPreset(
	value: string | number | null | undefined,
	sizes: readonly SpacingSize[],
): number {
	if (value === undefined) return 0;
	const slug = parseFloat(String(value)) === 0 ? '0' : getSpacingPresetSlug(String(value));
	const place = sizes.findIndex((size) => String(size.slug) === slug);
	return place < 0 ? NaN : place;
}
