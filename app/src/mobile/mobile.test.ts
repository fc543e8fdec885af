import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type PrivateParts, createRegistry, createStore, dispatch } from '@veltrane/data';
import { applyFilters, doAction } from '@veltrane/hooks';
import { __dangerousOptInToUnstableAPIsOnlyForCoreModules, CONSENT } from '@veltrane/private-apis';
import { beforeAll, expect, it } from 'vitest';
import { isPathSupported, shouldEnableCaching } from '../fetch-handler';
import setUpMobile from './index';
import { trackedEvents, trackEvents } from './tracked-events';

const { unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(CONSENT, 'test');

beforeAll(() => setUpMobile());

it.each<['GET' | 'POST', string, boolean]>([
	['GET', '/rest/v1.1/videos/abc', true],
	['GET', '/vtnet/v2/reelix/abc_1/check-ownership/7', true],
	['GET', '/vtnet/v2/reelix/a-b/check-ownership/7', false],
	['GET', '/vt/v2/media', true],
	['POST', '/vtnet/v2/media/12', true],
	['POST', '/vtnet/v2/media', false],
	['POST', '/vtnet/v2/reelix/meta', true],
	['POST', '/vt/v2/posts', false],
])('%s %s is admitted: %s', (method, path, expected) => {
	expect(isPathSupported(path, method)).toBe(expected);
});

it("never has the video service's answers taken from a cache", () => {
	expect([
		shouldEnableCaching('/rest/v1.1/videos/abc'),
		shouldEnableCaching('/vt/v2/media'),
	]).toEqual([false, true]);
});

it.each([
	[{}, 'detail', 'description', 'label'],
	[{ unsupportedBlockEditor: 'true' }, 'detail', 'description', 'label'],
	[
		{ unsupportedBlockEditor: true, canEnableUnsupportedBlockEditor: true },
		'You can edit this block using the web version of the editor.',
		'description',
		'label',
	],
	[
		{ canEnableUnsupportedBlockEditor: true },
		'You can edit this block using the web version of the editor.',
		'description\n\nNote: You must allow Veltranet login to edit this block in the mobile editor.',
		'Open Zephra Security settings',
	],
])('tells of the web editor that the host grants with %o', (capabilities, ...expected) => {
	doAction('native.pre-render', {});
	dispatch(blockEditorStore).updateSettings({ capabilities: capabilities as object });
	expect([
		applyFilters('native.missing_block_detail', 'detail', 'a/b'),
		applyFilters('native.unsupported_block_details_extra_note', 'description', 'a/b'),
		applyFilters('native.unsupported_block_details_web_editor_action', 'label', 'a/b'),
	]).toEqual(expected);
});

it('tells of tracked actions, which work whatever the listener does', () => {
	const store = createStore('test/counter', {
		reducer: (state: number = 0, action: { type: string; by: number }) =>
			action.type === 'ADD' ? state + action.by : state,
		actions: { add: (by: number) => ({ type: 'ADD', by }) },
		selectors: { get: (state: number) => state },
	});
	unlock<PrivateParts>(store).registerPrivateActions({ addOne: () => ({ type: 'ADD', by: 1 }) });
	const registry = createRegistry([store]);
	const heard: number[] = [];
	trackedEvents['test/counter'] = {
		add(by: number) {
			heard.push(by);
			throw new Error('no connection');
		},
	};
	registry.use(trackEvents);

	registry.dispatch(store).add(2);
	unlock<{ addOne(): void }>(registry.dispatch(store)).addOne();
	expect([registry.select(store).get(), heard]).toEqual([3, [2]]);
	expect(registry.dispatch(store)).toBe(registry.dispatch('test/counter'));
});
