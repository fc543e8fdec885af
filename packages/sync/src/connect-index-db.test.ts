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
