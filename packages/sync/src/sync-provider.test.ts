import { beforeEach, expect, it, vi } from 'vitest';
import { type Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';
import { type SyncConfig, type SyncProvider, createSyncProvider } from './sync-provider';

/** The stored content of each document, as a browser would store it. */
let kept: Map<string, Uint8Array>;
let isKeptOpen: Set<string>;
let provider: SyncProvider;

const config: SyncConfig = {
	applyChangesToDoc(document, changes) {
		for (const [name, value] of Object.entries(changes)) {
			document.getMap('document').set(name, value);
		}
	},
	fromCRDTDoc: (document) => document.getMap('document').toJSON(),
};

async function keep(objectId: string, objectType: string, document: Doc) {
	const name = `${objectType}-${objectId}`;
	expect(isKeptOpen, 'kept by one document at a time').not.toContain(name);
	isKeptOpen.add(name);
	await Promise.resolve();
	const save = () => kept.set(name, encodeStateAsUpdate(document));
	if (kept.has(name)) {
		applyUpdate(document, kept.get(name)!);
	}
	document.on('update', save);
	return () => {
		document.off('update', save);
		isKeptOpen.delete(name);
	};
}

beforeEach(() => {
	kept = new Map();
	isKeptOpen = new Set();
	provider = createSyncProvider(keep);
	provider.register('post', config);
});

it('reports what is kept here, then each change once and whole', async () => {
	await provider.bootstrap('post', '1', () => {});
	await provider.update('post', '1', { title: 'Kept' });

	const later = createSyncProvider(keep);
	isKeptOpen.clear();
	later.register('post', config);
	const onChange = vi.fn();
	await later.bootstrap('post', '1', onChange);
	expect(onChange.mock.calls).toEqual([[{ title: 'Kept' }]]);
	await later.update('post', '1', { title: 'New', status: 'draft' });
	expect(onChange.mock.calls.slice(1)).toEqual([[{ title: 'New', status: 'draft' }]]);
});

it.each([
	['the server answers', async () => ({ title: 'Server' }), { title: 'Server', text: 'mine' }],
	['the server refuses', () => Promise.reject(new Error('refused')), { text: 'mine' }],
	['nothing is fetched', undefined, { text: 'mine' }],
])('has the joined document when %s', async (_when, fetch, content) => {
	provider.register('post', { ...config, fetch });
	let last: object | undefined;
	await provider.bootstrap('post', '1', (changed) => (last = changed));
	await provider.update('post', '1', { text: 'mine' });
	await expect.poll(() => last).toEqual(content);
});

it('asks the server again when somebody has saved since', async () => {
	const answers: ((fields: object) => void)[] = [];
	const fetch = () => new Promise<never>((resolve) => answers.push(resolve as () => void));
	provider.register('post', { ...config, fetch });
	const onChange = vi.fn();
	void provider.bootstrap('post', '1', onChange);
	await expect.poll(() => answers).toHaveLength(1);
	await provider.update('post', '1', { title: 'Saved' });
	answers[0]!({ title: 'Old' });
	await expect.poll(() => answers).toHaveLength(2);
	answers[1]!({ title: 'Saved', status: 'draft' });
	await expect.poll(() => onChange.mock.calls).toHaveLength(2);
	expect(onChange.mock.calls[1]).toEqual([{ title: 'Saved', status: 'draft' }]);
});

it('has one document report when an object is opened again, with all that was written before', async () => {
	const [first, second, third] = [vi.fn(), vi.fn(), vi.fn()];
	await provider.bootstrap('post', '1', first);
	await provider.update('post', '1', { title: 'One' });
	first.mockClear();
	await Promise.all([
		provider.bootstrap('post', '1', second),
		provider.bootstrap('post', '1', third),
	]);
	await provider.update('post', '1', { title: 'Two' });
	expect(first).not.toHaveBeenCalled();
	expect(second).not.toHaveBeenCalledWith({ title: 'Two' });
	expect(third.mock.calls).toEqual([[{ title: 'One' }], [{ title: 'Two' }]]);
});

it('has a document that can neither be kept nor joined, and loses nothing of it when it is opened again', async () => {
	const refuse = () => Promise.reject(new Error('forbidden'));
	const alone = createSyncProvider(refuse, refuse);
	alone.register('post', config);
	await alone.bootstrap('post', '1', () => {});
	await alone.update('post', '1', { title: 'Mine', text: 'one' });
	const onChange = vi.fn();
	const opening = alone.bootstrap('post', '1', onChange);
	await alone.update('post', '1', { text: 'two' });
	await opening;
	expect(onChange).toHaveBeenLastCalledWith({ title: 'Mine', text: 'two' });
});

it('neither reports nor keeps a discarded object', async () => {
	const onChange = vi.fn();
	await provider.bootstrap('post', '1', onChange);
	await provider.discard('post', '1');
	await provider.update('post', '1', { title: 'Gone' });
	expect(onChange).not.toHaveBeenCalled();
	expect(kept.size).toBe(0);
	await provider.discard('post', 'unknown');
});

it('refuses to update an object that was never opened', async () => {
	await provider.bootstrap('post', '1', () => {});
	await expect(provider.update('post', '2', {})).rejects.toThrow('Error doc post 2 not found');
});
