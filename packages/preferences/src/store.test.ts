/*
 * Checks the store's answers, its toggling, the redirection of shared names and its dealings with
 * a storage. Each test gets a new registry, so values, defaults and the persistence layer start
 * out empty. The helpers look up `registry` at every call and thus follow the replacement.
 */
import { createRegistry } from '@veltrane/data';
import { addAction } from '@veltrane/hooks';
import { beforeEach, expect, it } from 'vitest';
import { type PersistenceLayer, type Preferences, store } from './index';

let registry = createRegistry([store]);
const get = (scope: string, name: string) => registry.select(store).get(scope, name);
const actions = () => registry.dispatch(store);

beforeEach(() => {
	registry = createRegistry([store]);
});

it('answers with the value, else the default, else nothing', () => {
	expect(get('core', 'fixedToolbar')).toBeUndefined();
	actions().setDefaults('core', { fixedToolbar: false, openPanels: [] });
	// Defaults are merged by name: this call replaces `openPanels` and leaves `fixedToolbar` from
	// the call before.
	actions().setDefaults('core', { openPanels: ['post-status'] });
	expect([get('core', 'fixedToolbar'), get('core', 'openPanels')]).toEqual([
		false,
		['post-status'],
	]);
	// Undefined counts as "not chosen" and uncovers the default false, whereas null is a chosen
	// value and hides it.
	for (const [value, expected] of [
		[true, true],
		[undefined, false],
		[null, null],
	]) {
		actions().set('core', 'fixedToolbar', value);
		expect(get('core', 'fixedToolbar')).toBe(expected);
	}
});

it('toggles to the opposite of whatever is there', () => {
	actions().toggle('core', 'focusMode');
	expect(get('core', 'focusMode')).toBe(true);
	// Any truthy value counts as on, so toggling a filled array stores false and not an empty
	// array.
	actions().set('core', 'focusMode', ['list']);
	actions().toggle('core', 'focusMode');
	expect(get('core', 'focusMode')).toBe(false);
});

// The record of reported names belongs to the module and outlives a registry. The count of one
// holds only while no earlier test in this file reads "editorMode" from "core/edit-post".
it('reads shared names from "core" whichever editor asks, and says so once', () => {
	const notices: string[] = [];
	addAction('deprecated', 'test', (feature: string) => notices.push(feature));
	actions().set('core', 'editorMode', 'text');
	// Writing isn't redirected: "visual" lands in the old scope, where the redirected read never
	// finds it.
	actions().set('core/edit-post', 'editorMode', 'visual');
	actions().set('core/edit-post', 'welcomeGuide', true);
	expect(get('core/edit-post', 'editorMode')).toBe('text');
	expect(get('core/edit-post', 'editorMode')).toBe('text');
	expect(get('core/edit-post', 'welcomeGuide')).toBe(true);
	// Only the two former editor scopes are redirected, so another scope gets nothing from "core".
	expect(get('other', 'editorMode')).toBeUndefined();
	expect(notices).toEqual([
		"vt.data.select( 'core/preferences' ).get( 'core/edit-post', 'editorMode' )",
	]);
});

it('takes over what a persistence layer holds and hands it every later change', async () => {
	const kept: Preferences[] = [];
	const layer: PersistenceLayer = {
		get: async () => ({ core: { focusMode: true } }),
		set: (preferences) => void kept.push(preferences),
	};
	// Not awaited yet, so the next change happens while the layer is still loading. There is no
	// layer to receive it, and the loaded data then replaces it.
	const arrival = actions().setPersistenceLayer(layer);
	actions().set('core', 'fixedToolbar', true);
	await arrival;
	expect([get('core', 'focusMode'), get('core', 'fixedToolbar'), kept]).toEqual([
		true,
		undefined,
		[],
	]);
	// The layer receives the preferences of all scopes, including those it supplied itself, not
	// just the changed value.
	actions().set('other', 'a', 1);
	expect(kept).toEqual([{ core: { focusMode: true }, other: { a: 1 } }]);

	// A layer belongs to one registry, so a change in another one doesn't reach it.
	const others = createRegistry([store]);
	others.dispatch(store).set('core', 'focusMode', false);
	expect(kept).toHaveLength(1);

	// The rejection comes before anything is dispatched, so the values held so far survive.
	const broken = { ...layer, get: () => Promise.reject(new Error('no storage')) };
	await expect(actions().setPersistenceLayer(broken)).rejects.toThrow('no storage');
	expect(get('other', 'a')).toBe(1);
});

// A plain null from `get` is awaited like a promise and becomes an empty set of preferences. The
// error from `set` is swallowed after the state has changed, so the new value remains readable.
it('works with a storage that is empty and takes nothing', async () => {
	await actions().setPersistenceLayer({
		get: () => null,
		set() {
			throw new Error('full');
		},
	});
	expect(get('core', 'focusMode')).toBeUndefined();
	actions().set('core', 'focusMode', true);
	expect(get('core', 'focusMode')).toBe(true);
});
