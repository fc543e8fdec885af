import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { expect, test, vi } from 'vitest';
import {
	__experimentalFetchLinkSuggestions,
	__experimentalFetchUrlData,
	fetchBlockPatterns,
} from './index';

const answer = vi.fn<(request: FetchOptions) => unknown>();
setFetchHandler(async (request) => answer(request));

test('suggests links with what a picker shows of them', async () => {
	answer.mockReturnValue([
		{ id: 1, url: '/a', title: 'Salt &amp; sea', type: 'post', subtype: 'page', _links: {} },
		{ id: 2, url: '/b', title: '', type: 'term' },
		null,
		{ id: 3 },
	]);
	const options = { type: 'post', page: 2, perPage: 20 };
	expect(await __experimentalFetchLinkSuggestions('salt & sea', options)).toEqual([
		{ id: 1, url: '/a', title: 'Salt & sea', type: 'page' },
		{ id: 2, url: '/b', title: '(no title)', type: 'term' },
	]);
	expect(answer).toHaveBeenLastCalledWith({
		path: '/vt/v2/search?search=salt%20%26%20sea&page=2&per_page=20&type=post',
	});
});

test('whoever fetches by themselves hears of a refusal', async () => {
	const failure = { code: 403, message: 'Not for you.' };
	answer.mockReturnValue(failure);
	await expect(fetchBlockPatterns()).rejects.toBe(failure);
	await expect(__experimentalFetchLinkSuggestions('a')).rejects.toBe(failure);
	await expect(__experimentalFetchUrlData('https://a.test')).rejects.toBe(failure);
});
