import type { BlockCategory } from '@veltrane/blocks';
import { extractWords, getNormalizedSearchTerms, normalizeString } from './words';

/** The fields of an item that the search reads. */
interface Searchable {
	id?: string;
	name?: string;
	title?: string;
	description?: string;
	keywords?: readonly string[];
	category?: string;
}

/** Functions that read these texts from items that store them differently. */
export interface SearchConfig<Item> {
	getName?: (item: Item) => string | undefined;
	getTitle?: (item: Item) => string | undefined;
	getDescription?: (item: Item) => string | undefined;
	getKeywords?: (item: Item) => readonly string[] | undefined;
	getCategory?: (item: Item) => string | undefined;
	getCollection?: (item: Item) => string | undefined;
}

/** Returns how well an item matches the search text, or 0 if it doesn't. */
export function getItemSearchRank<Item extends Searchable>(
	item: Item,
	searchTerm: string,
	{
		getName = ({ name }) => name,
		getTitle = ({ title }) => title,
		getDescription = ({ description }) => description,
		getKeywords = ({ keywords }) => keywords,
		getCategory = ({ category }) => category,
		getCollection,
	}: SearchConfig<Item> = {},
): number {
	const name = getName(item) ?? '';
	const title = getTitle(item) ?? '';
	const rank = rankTexts(searchTerm, title, () =>
		[
			name,
			title,
			getDescription(item),
			...(getKeywords(item) ?? []),
			getCategory(item),
			getCollection?.(item),
		].join(' '),
	);
	if (rank === 0 || !name.startsWith('core/')) {
		return rank;
	}
	// A core block type ranks before its variations, and both rank before equally good matches of plug-ins.
	return rank + (name === item.id ? 2 : 1);
}

function rankTexts(searchTerm: string, title: string, getText: () => string): number {
	const input = normalizeString(searchTerm);
	const normalizedTitle = normalizeString(title);
	if (normalizedTitle === input) {
		return 30;
	}
	if (normalizedTitle.startsWith(input)) {
		return 20;
	}
	const words = getNormalizedSearchTerms(getText());
	return extractWords(input).every((term) => words.some((word) => word.includes(term))) ? 10 : 0;
}

/** Returns the items that match, best first. Without a search text, returns all items in their order. */
export function searchItems<Item extends Searchable>(
	items: readonly Item[] = [],
	searchInput = '',
	config?: SearchConfig<Item>,
): readonly Item[] {
	if (getNormalizedSearchTerms(searchInput).length === 0) {
		return items;
	}
	return items
		.map((item) => ({ item, rank: getItemSearchRank(item, searchInput, config) }))
		.filter(({ rank }) => rank > 0)
		.sort((a, b) => b.rank - a.rank)
		.map(({ item }) => item);
}

/** Searches block types, which also match by the titles of their category and collection. */
export function searchBlockItems<Item extends Searchable>(
	items: readonly Item[],
	categories: readonly BlockCategory[],
	collections: Readonly<Record<string, { title: string }>>,
	searchInput: string,
): readonly Item[] {
	return searchItems(items, searchInput, {
		getCategory: ({ category }) => categories.find(({ slug }) => slug === category)?.title,
		getCollection: ({ name = '' }) => collections[name.split('/')[0]!]?.title,
	});
}
