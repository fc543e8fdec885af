import { expect, it } from 'vitest';
import { getItemSearchRank, searchBlockItems, searchItems } from './search-items';
import { extractWords, getNormalizedSearchTerms } from './words';

const paragraph = { id: 'core/paragraph', name: 'core/paragraph', title: 'Paragraph' };
const video = { id: 'core/video', name: 'core/video', title: 'Video', category: 'media' };
const film = { id: 'shop/film', name: 'shop/film', title: 'Video', keywords: ['moving picture'] };
const vimeo = { id: 'core/embed/vimeo', name: 'core/embed', title: 'Video', category: 'embed' };

it.each([
	[paragraph, 'pArAgraph', 32],
	[paragraph, 'para', 22],
	[paragraph, 'graph', 12],
	[paragraph, '/para', 22],
	// The first slash opens the list of blocks, and the second belongs to the search text.
	[paragraph, '//para', 12],
	[paragraph, 'core', 12],
	[paragraph, 'video', 0],
	[video, 'Vidéo', 32],
	[vimeo, 'video', 31],
	[film, 'video', 30],
	[film, 'pict mov', 10],
	[film, 'moving car', 0],
	[film, 'moving\u00a0picture', 0],
])('ranks %j for %j', (item, input, rank) => {
	expect(getItemSearchRank(item, input)).toBe(rank);
});

it('puts the best first, keeps the order of equals, and gives all for no search', () => {
	const items = [paragraph, film, vimeo, video];
	expect(searchItems(items, 'video')).toEqual([video, vimeo, film]);
	expect(searchItems([film, { ...film, id: 'second' }], 'vid')).toEqual([
		film,
		{ ...film, id: 'second' },
	]);
	for (const input of ['', ' ', '/', '—!', undefined]) {
		expect(searchItems(items, input)).toBe(items);
	}
});

it('finds block types by the titles of their category and their collection too', () => {
	const categories = [{ slug: 'media', title: 'Pictures and sound' }];
	const collections = { shop: { title: 'The little market' } };
	const search = (input: string) =>
		searchBlockItems([paragraph, film, video], categories, collections, input);
	expect(search('sound')).toEqual([video]);
	expect(search('market')).toEqual([film]);
	expect(search('media')).toEqual([]);
});

it.each([
	['core/mediaText', ['core', 'media', 'text']],
	['XMLFile2Go', ['xml', 'file2', 'go']],
	['a\tb\n(c)–d_e+f', ['a', 'b', 'c', 'd', 'e', 'f']],
	['日本語の段落、見出し', ['日本語の段落', '見出し']],
	['न\u093fयम 😀 x', ['न\u093fयम', 'x']],
])('finds the words of %j', (text, words) => {
	expect(extractWords(text)).toEqual(words);
});

it('takes away accents before it looks for words', () => {
	expect(getNormalizedSearchTerms('/Überschrift Éàç')).toEqual(['uberschrift', 'eac']);
});
