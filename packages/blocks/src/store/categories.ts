import { __, perLocale } from '@veltrane/i18n';

import type { BlockCategory } from '../types';

const LEGACY_SLUGS: Record<string, string> = {
	common: 'text',
	formatting: 'text',
	layout: 'design',
};

/** Returns the present slug of a category that may be given by an older slug. */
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
