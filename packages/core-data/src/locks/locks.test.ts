import { expect, it } from 'vitest';
import { createLockEngine } from './engine';
import { lockEngineReducer } from './state';
import type { StoreLock } from './tree';

/**
 * Creates a lock engine that is asked for locks by short names, such as "post/12!" for an exclusive lock.
 * `ask` and `release` return the names of the granted locks in order.
 */
function createSite() {
	const engine = createLockEngine();
	const held = new Map<string, StoreLock>();
	const granted: string[] = [];
	const settle = () => new Promise((resolve) => setTimeout(resolve));
	return {
		async ask(...requests: string[]) {
			for (const request of requests) {
				const [place, name = request] = request.split(' as ') as [string, string?];
				const path = place.replace('!', '').split('/').filter(Boolean);
				void engine.acquire('core', path, place.endsWith('!')).then((lock) => {
					held.set(name, lock);
					granted.push(name);
				});
			}
			await settle();
			return granted.splice(0);
		},
		async release(name: string) {
			engine.release(held.get(name)!);
			await settle();
			return granted.splice(0);
		},
	};
}

it.each([
	['two fetches of one record', 'post/12', 'post/12', true],
	['a fetch and a save of one record', 'post/12', 'post/12!', false],
	['a save and a fetch of one record', 'post/12!', 'post/12', false],
	['two saves of one record', 'post/12!', 'post/12!', false],
	['a fetch of the collection and a save in it', 'post', 'post/12!', false],
	['a save and a fetch of the collection around it', 'post/12!', 'post', false],
	['a save and a fetch of everything', 'post/12!', '', false],
	['a fetch of the collection and one of a record', 'post', 'post/12', true],
	['saves of two records', 'post/12!', 'post/13!', true],
	['a save and a fetch of another collection', 'post/12!', 'page', true],
])('%s', async (_what, first, second, isGranted) => {
	const { ask, release } = createSite();
	await ask(`${first} as first`);
	expect(await ask(`${second} as second`)).toEqual(isGranted ? ['second'] : []);
	expect(await release('first')).toEqual(isGranted ? [] : ['second']);
});

it('grants the newest request first, and all that can be held together', async () => {
	const { ask, release } = createSite();
	await ask('post/12 as fetch', 'post/12! as A', 'post/12! as B', 'post/12! as C');
	expect(await release('fetch')).toEqual(['C']);
	expect(await release('C')).toEqual(['B']);
	expect(await ask('post as list', 'post/12 as again', 'post/13 as other')).toEqual(['other']);
	expect(await release('B')).toEqual(['again', 'list']);
	expect(await release('again')).toEqual([]);
	expect(await release('list')).toEqual(['A']);
});

it('releases only the lock that it is given, and only once', async () => {
	const { ask, release } = createSite();
	await ask('post/12 as one', 'post/12 as two', 'post/12! as save');
	expect(await release('one')).toEqual([]);
	expect(await release('one')).toEqual([]);
	expect(await release('two')).toEqual(['save']);
});

it('keeps nothing of locks that were given back', () => {
	const nothing = lockEngineReducer(undefined, { type: '@@INIT' });
	const locks = [['post', 12], ['post', 13], ['post']].map((path) => ({
		store: 'core',
		path,
		exclusive: false,
	}));
	let state = nothing;
	for (const lock of locks) {
		const request = { ...lock, notifyAcquired() {} };
		state = lockEngineReducer(state, { type: 'GRANT_LOCK_REQUEST', lock, request });
	}
	for (const lock of locks) {
		expect(state).not.toEqual(nothing);
		state = lockEngineReducer(state, { type: 'RELEASE_LOCK', lock });
	}
	expect(state).toEqual(nothing);
});

it('takes a number and its text for the same key', async () => {
	const engine = createLockEngine();
	const lock = await engine.acquire('core', ['post', 12], true);
	let isSaved = false;
	void engine.acquire('core', ['post', '12'], true).then(() => (isSaved = true));
	await Promise.resolve();
	expect(isSaved).toBe(false);
	engine.release(lock);
	await Promise.resolve();
	expect(isSaved).toBe(true);
});
