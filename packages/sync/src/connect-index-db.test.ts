import { afterEach, expect, it, vi } from 'vitest';
import { Doc } from 'yjs';
import { connectIndexDb } from './connect-index-db';

afterEach(() => {
	vi.useRealTimers();
	vi.unstubAllGlobals();
});

it('goes on without a storage that never answers', async () => {
	vi.useFakeTimers();
	vi.stubGlobal('indexedDB', { open: () => ({}) });
	const connected = connectIndexDb('1', 'post', new Doc());
	await vi.advanceTimersByTimeAsync(2000);
	const detach = await connected;
	await detach();
	expect(vi.getTimerCount()).toBe(0);
});

it('keeps what one person writes for one site apart from all else', () => {
	const names: string[] = [];
	vi.stubGlobal('indexedDB', { open: (name: string) => (names.push(name), {}) });
	for (const [site, user] of [['one'], ['two'], ['two', '1'], ['two', '2']]) {
		vi.stubGlobal('document', { baseURI: `https://site.test/${site}/edit?post=12` });
		void connectIndexDb('12', 'postType/Post', new Doc(), user);
	}
	expect(names).toEqual([
		'https://site.test/one/  postType/Post-12',
		'https://site.test/two/  postType/Post-12',
		'https://site.test/two/ 1 postType/Post-12',
		'https://site.test/two/ 2 postType/Post-12',
	]);
});
