// The theme's spacing sizes as the options of a control, and the value that is stored for each option.
import { __, sprintf } from '@veltrane/i18n';
import { joinOrigins } from '../../../styles/config/references';
import type { ByOrigin } from '../../../styles/config/types';
import type { SpacingSize } from '../../../styles/supports/presets/spacing';
import { RANGE_CONTROL_MAX_SIZE } from '../../styles/spacing-sides';

const bySlug = new Intl.Collator('en', { numeric: true });

/**
 * Returns the options for the theme's sizes. A few sizes are shown on a slider and named by their position.
 * More sizes are shown in a list with their own names, after the option "Default".
 */
export function getSpacingOptions(lists: ByOrigin<SpacingSize>): SpacingSize[] {
	const none: SpacingSize = { name: __('None'), slug: '0', size: 0 };
	const sizes = [none, ...joinOrigins(lists)].toSorted((one, other) =>
		bySlug.compare(String(one.slug), String(other.slug)),
	);
	return sizes.length > RANGE_CONTROL_MAX_SIZE
		? [{ name: __('Default'), slug: 'default' }, ...sizes]
		: sizes.map((size, place) => ({ ...size, name: place }));
}

/** Returns the value that is stored for an option, or undefined for "Default". */
export function toStoredSpacing({ slug, size }: SpacingSize): string | undefined {
	if (slug === 'default' && size === undefined) return undefined;
	return slug === '0' ? slug : `var:preset|spacing|${slug}`;
}

/** Returns the list option for a length that isn't one of the theme's sizes. */
export const toCustomOption = (size: string): SpacingSize => ({
	/* translators: %s: a length, such as "12px". */
	name: sprintf(__('Custom (%s)'), size),
	slug: 'custom',
	size,
});
