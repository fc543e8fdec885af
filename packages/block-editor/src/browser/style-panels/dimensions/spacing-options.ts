// The theme's sizes as a control lists them, and what is stored for each.
import { __, sprintf } from '@veltrane/i18n';
import { joinOrigins } from '../../../styles/config/references';
import type { ByOrigin } from '../../../styles/config/types';
import type { SpacingSize } from '../../../styles/supports/presets/spacing';
import { RANGE_CONTROL_MAX_SIZE } from '../../styles/spacing-sides';

const bySlug = new Intl.Collator('en', { numeric: true });

/** Few are known by their places on a slider; many by their names, in a list that begins with "Default". */
export function getSpacingOptions(lists: ByOrigin<SpacingSize>): SpacingSize[] {
	const none: SpacingSize = { name: __('None'), slug: '0', size: 0 };
	const sizes = [none, ...joinOrigins(lists)].toSorted((one, other) =>
		bySlug.compare(String(one.slug), String(other.slug)),
	);
	return sizes.length > RANGE_CONTROL_MAX_SIZE
		? [{ name: __('Default'), slug: 'default' }, ...sizes]
		: sizes.map((size, place) => ({ ...size, name: place }));
}

/** What is stored for an option; nothing for "Default". */
export function toStoredSpacing({ slug, size }: SpacingSize): string | undefined {
	if (slug === 'default' && size === undefined) return undefined;
	return slug === '0' ? slug : `var:preset|spacing|${slug}`;
}

/** The entry of a list for a length that is none of the theme's. */
export const toCustomOption = (size: string): SpacingSize => ({
	/* translators: %s: a length, such as "12px". */
	name: sprintf(__('Custom (%s)'), size),
	slug: 'custom',
	size,
});
