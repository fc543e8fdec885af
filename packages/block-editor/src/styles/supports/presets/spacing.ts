/** A spacing preset of the theme. */
export interface SpacingSize {
	name?: string | number;
	slug: string | number;
	size?: string | number;
}

const REFERENCE = /var:preset\|spacing\|(.*)/;

/** Whether a length refers to a spacing preset. The length "0" counts as one. */
export const isValueSpacingPreset = (value: unknown): value is string =>
	typeof value === 'string' && (value === '0' || REFERENCE.test(value));

/** Converts a length to CSS: a reference to a preset becomes a CSS variable. */
export function getSpacingPresetCssVar(value: string | undefined): string | undefined {
	const slug = REFERENCE.exec(value ?? '')?.[1];
	return slug ? `var(--vt--preset--spacing--${slug})` : value || undefined;
}

/**
 * Returns the size of the preset that a length refers to, or undefined if the theme lacks that. Other lengths
 * are returned unchanged.
 */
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

/** Returns the slug of the preset that a length refers to. The lengths "0" and "default" are their own slugs. */
export const getSpacingPresetSlug = (value: string | undefined): string | undefined =>
	value === '0' || value === 'default' ? value : REFERENCE.exec(value ?? '')?.[1] || undefined;

/** Returns a reference to the first preset of exactly this length, or the length itself if there is none. */
export function getPresetValueFromCustomValue(
	value: string | undefined,
	sizes: readonly SpacingSize[],
): string | undefined {
	if (!value || isValueSpacingPreset(value)) return value;
	const slug = sizes.find(({ size }) => String(size) === String(value))?.slug;
	return slug ? `var:preset|spacing|${slug}` : value;
}

/**
 * Returns a length's index among the theme's spacing presets, or NaN if it is none of them. A missing length
 * has the index 0.
 */
export function getSliderValueFromPreset(
	value: string | number | null | undefined,
	sizes: readonly SpacingSize[],
): number {
	if (value === undefined) return 0;
	const slug = parseFloat(String(value)) === 0 ? '0' : getSpacingPresetSlug(String(value));
	const place = sizes.findIndex((size) => String(size.slug) === slug);
	return place < 0 ? NaN : place;
}
