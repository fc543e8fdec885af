import { afterAll, expect, test, vi } from 'vitest';
import { keepVersions, readVersions } from './tab-versions';

afterAll(() => void vi.unstubAllGlobals());

test('keeps a version of each post that somebody opens in a day, and the latest if the storage is full', () => {
	let [kept, room] = ['', Infinity];
	vi.stubGlobal('sessionStorage', {
		getItem: () => kept,
		setItem(_key: string, text: string) {
			if (text.length > room) throw new Error('The storage is full');
			kept = text;
		},
	});
	const versions = Array.from({ length: 50 }, (_, id) => ({
		post: `post ${id}`,
		time: '',
		texts: {},
	}));
	keepVersions(1, versions);
	expect(readVersions(1)).toEqual(versions);
	[kept, room] = ['', 1000];
	keepVersions(1, versions);
	expect(readVersions(1).at(-1)).toEqual(versions.at(-1));
});
