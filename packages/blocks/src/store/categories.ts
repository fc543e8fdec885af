import { __, perLocale } from '@veltrane/i18n';

import type { BlockCategory } from '../types';

const LEGACY_SLUGS: Record<string, string> = {
	common: 'text',
	formatting: 'text',
	layout: 'design',
};

/** The slug that is in use today for a category's older name. */
export function currentCategorySlug(slug: string): string {
	return Object.hasOwn(LEGACY_SLUGS, slug) ? LEGACY_SLUGS[slug]! : slug;
}

const titles = perLocale(() => ({
	text: __('Text'),
	media: __('Media'),
	design: __('Design'),
	widgets: __('Widgets'),
	theme: __('Theme'),
	embed: __('Embeds'),
	reusable: __('Reusable blocks'),
}));

export const DEFAULT_CATEGORIES: readonly BlockCategory[] = (
	Object.keys(titles()) as (keyof ReturnType<typeof titles>)[]
).map((slug) => ({
	slug,
	get title() {
		return titles()[slug];
	},
}));
