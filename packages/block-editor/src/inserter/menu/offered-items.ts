import type { InserterItem } from '../../store/selectors/inserter';

/** The sites whose embeds have a place of their own in the menu. */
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

/** Whether the menu shows the item in a list of these kinds. */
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
