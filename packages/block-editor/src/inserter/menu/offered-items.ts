import type { InserterItem } from '../../store/selectors/inserter';

/** The ids of the embed items that the menu lists. */
const EMBEDS = [
	'core/embed',
	'core/embed/youtube',
	'core/embed/twitter',
	'core/embed/veltrane',
	'core/embed/instagram',
	'core/embed/vimeo',
];

interface Kinds {
	onlyReusable?: boolean;
	allowReusable?: boolean;
}

/**
 * Whether the menu lists an item. Items of the category "reusable", which are the site's patterns, are only
 * listed with `allowReusable` or `onlyReusable`. With `onlyReusable`, nothing else is listed.
 */
export function blockAllowed(
	{ id, category }: Pick<InserterItem, 'id' | 'category'>,
	{ onlyReusable = false, allowReusable = false }: Kinds = {},
): boolean {
	if (onlyReusable || category === 'reusable') {
		return category === 'reusable' && (onlyReusable || allowReusable);
	}
	return category !== 'embed' || EMBEDS.includes(id);
}

export const filterInserterItems = <Item extends InserterItem>(
	items: readonly Item[],
	kinds?: Kinds,
): readonly Item[] => items.filter((item) => blockAllowed(item, kinds));
