import { beforeEach, describe, expect, test, vi } from 'vitest';

import host, * as wrapper from '../index';
import type { TessaroBridge } from '../index';

let platform = 'android';
let isTextInputFocused = false;
let calls: unknown[][] = [];

/** A host that records every request with its arguments. */
const recorder = new Proxy({} as TessaroBridge, {
	get: (_, name) =>
		name === 'isInitialColorSchemeDark'
			? true
			: (...args: unknown[]) => void calls.push([name, ...args]),
});

const { emit } = wrapper.installHost(recorder, {
	platform: () => platform,
	isTextInputFocused: () => isTextInputFocused,
});

beforeEach(() => {
	calls = [];
	isTextInputFocused = false;
});

const done = () => {};

const cases: [request: string, run: () => void, expected: Record<string, unknown[][]>][] = [
	[
		'a GET carries its caching flag to Android alone',
		() => wrapper.fetchRequest('/a'),
		{
			android: [['fetchRequest', '/a', true]],
			ios: [['fetchRequest', '/a']],
			web: [['fetchRequest', '/a']],
		},
	],
	[
		'a full-screen picture is two addresses on iOS and the full-size one elsewhere',
		() => wrapper.requestImageFullscreenPreview('small', 'full'),
		{
			android: [['requestImageFullscreenPreview', 'full']],
			ios: [['requestImageFullscreenPreview', 'small', 'full']],
		},
	],
	[
		'without a full-size source the shown picture is previewed',
		() => wrapper.requestImageFullscreenPreview('small'),
		{ android: [['requestImageFullscreenPreview', 'small']] },
	],
	[
		'embeds are not previewed on iOS',
		() => wrapper.requestEmbedFullscreenPreview('<b>', 'b'),
		{ android: [['requestEmbedFullscreenPreview', '<b>', 'b']], ios: [] },
	],
	[
		'the keyboard is hidden by hand except on iOS',
		() => wrapper.hideAndroidSoftKeyboard(),
		{ android: [['hideAndroidSoftKeyboard']], ios: [] },
	],
	[
		'the keyboard is not shown for nobody',
		() => wrapper.showAndroidSoftKeyboard(),
		{ android: [], ios: [] },
	],
	[
		'the keyboard is shown for a focused input',
		() => {
			isTextInputFocused = true;
			wrapper.showAndroidSoftKeyboard();
		},
		{ android: [['showAndroidSoftKeyboard']], ios: [] },
	],
	[
		'layout is reported on iOS alone',
		() => wrapper.sendNativeEditorDidLayout(),
		{ android: [], ios: [['editorDidLayout']], web: [] },
	],
	[
		'a POST without data sends an empty record',
		() => wrapper.postRequest('/a'),
		{ android: [['postRequest', '/a', {}]] },
	],
	[
		'some requests have another name for the host',
		() => {
			wrapper.requestMediaPicker('URL', ['image'], true, done);
			wrapper.sendActionButtonPressedAction('button');
			wrapper.nativeLoggingHook('message', 2);
		},
		{
			android: [
				['requestMediaPickFrom', 'URL', ['image'], true, expect.any(Function)],
				['actionButtonPressed', 'button'],
				['editorDidEmitLog', 'message', 2],
			],
		},
	],
];

test.each(cases)('%s', (_, run, expected) => {
	for (const [name, sent] of Object.entries(expected)) {
		platform = name;
		calls = [];
		run();
		expect(calls, name).toEqual(sent);
	}
});

test.each([true, false])('the connection is told as %s, or as a record', (isConnected) => {
	const callback = vi.fn();
	wrapper.requestConnectionStatus(callback);
	const answer = calls[0]![1] as (status: unknown) => void;
	answer(isConnected);
	answer({ isConnected });
	expect(callback.mock.calls).toEqual([[isConnected], [isConnected]]);
});

test('a host without further sources of media may answer with no list', () => {
	const callback = vi.fn();
	wrapper.getOtherMediaOptions([], callback);
	const answer = calls[0]![2] as (options?: unknown) => void;
	const sources = [{ value: 'FREE', label: 'Free photos' }];
	for (const options of [sources, [], null, undefined]) answer(options);
	expect(callback.mock.calls).toEqual([[sources], [[]], [[]], [[]]]);
});

test('the module and its constant are the installed ones', () => {
	expect(host).toBe(recorder);
	expect(wrapper.isInitialColorSchemeDark).toBe(true);
});

test('a subscription hears its event until it is removed', () => {
	const listener = vi.fn();
	const first = wrapper.subscribeSetTitle(listener);
	const second = wrapper.subscribeSetTitle(listener);
	emit('setTitle', { title: 'One' });
	first.remove();
	emit('setTitle', { title: 'Two' });
	second.remove();
	emit('setTitle', { title: 'Three' });
	expect(listener.mock.calls).toEqual([[{ title: 'One' }], [{ title: 'One' }], [{ title: 'Two' }]]);
});

test.each([
	['requestGetHtml', wrapper.subscribeParentGetHtml],
	['toggleHTMLMode', wrapper.subscribeParentToggleHTMLMode],
	['setTitle', wrapper.subscribeSetTitle],
	['updateHtml', wrapper.subscribeUpdateHtml],
	['replaceBlock', wrapper.subscribeReplaceBlock],
	['mediaAppend', wrapper.subscribeMediaAppend],
	['updateEditorSettings', wrapper.subscribeUpdateEditorSettings],
	['updateCapabilities', wrapper.subscribeUpdateCapabilities],
	['showNotice', wrapper.subscribeShowNotice],
	['showEditorHelp', wrapper.subscribeShowEditorHelp],
	['onContentUpdate', wrapper.subscribeToContentUpdate],
	['mediaUpload', wrapper.subscribeMediaUpload],
	['mediaSave', wrapper.subscribeMediaSave],
	['onUndoPressed', wrapper.subscribeOnUndoPressed],
	['onRedoPressed', wrapper.subscribeOnRedoPressed],
	['setFocusOnTitle', wrapper.subscribeSetFocusOnTitle],
	['featuredImageIdNativeUpdated', wrapper.subscribeFeaturedImageIdNativeUpdated],
	['postHasBeenJustSaved', wrapper.subscribePostSaveEvent],
	['connectionStatusChange', wrapper.subscribeConnectionStatus],
	['preferredColorScheme', wrapper.subscribePreferredColorScheme],
] as const)('the event "%s" reaches its subscribers on every system', (name, subscribe) => {
	// The fields that any event needs. Empty and false values count as present.
	const payload = {
		title: '',
		html: '',
		clientId: '',
		message: '',
		content: '',
		mediaType: '',
		mediaUrl: '',
		mediaId: 0,
		state: 0,
		featuredImageId: 0,
		isConnected: false,
		isPreferredColorSchemeDark: false,
	};
	for (platform of ['ios', 'android', 'web']) {
		const listener = vi.fn();
		const subscription = subscribe(listener);
		(emit as (event: string, payload: object) => void)(name, payload);
		subscription.remove();
		expect(listener.mock.calls).toEqual([[payload]]);
	}
});

test.each([
	['the number 5', { id: 5, url: 'file:///a', caption: null }, { id: 5, url: 'file:///a' }],
	['a text for a number', { id: '5', url: 'https://a' }, { id: 5, url: 'https://a' }],
	['another text', { id: '8E5-1', url: 'file:///a' }, { id: '8E5-1', url: 'file:///a' }],
	[
		'the type of a file',
		{ id: 5, url: 'file:///a', type: 'image/jpeg' },
		{ id: 5, url: 'file:///a', type: 'image' },
	],
	[
		'the type of any other file',
		{ id: 5, url: 'file:///a', type: 'application/pdf' },
		{ id: 5, url: 'file:///a', type: 'file' },
	],
	[
		'words that are none',
		{ id: 5, url: 'file:///a', type: 2, title: 2024, caption: 7, metadata: { of: 1 } },
		{ id: 5, url: 'file:///a', title: '2024', caption: '7', metadata: { of: 1 } },
	],
	['no id', { url: 'file:///a' }, null],
	['no address', { id: 5 }, null],
	['a number for an address', { id: 5, url: 5 }, null],
	['nulls alone', { id: null, url: null }, null],
	['nothing', null, null],
])('media are read as hosts give them: %s', (_, answered, expected) => {
	const takeEdited = vi.fn();
	const takePicked = vi.fn();
	wrapper.requestMediaEditor('file:///a', takeEdited);
	wrapper.requestMediaPicker('URL', ['image'], true, takePicked);
	(calls[0]!.at(-1) as (media: unknown) => void)(answered);
	(calls[1]!.at(-1) as (media: unknown) => void)([answered]);
	const read = expected && { type: 'image', ...expected };
	expect(takeEdited.mock.calls).toEqual([[read]]);
	expect(takePicked.mock.calls).toEqual([[read ? [read] : []]]);
});

test('a host hears of its files as it called them last', () => {
	for (const mediaId of ['951', 'B84E-51', 951]) {
		const heard = vi.fn();
		const subscription = wrapper.subscribeMediaUpload(heard);
		emit('mediaUpload', { mediaId, state: 3 });
		subscription.remove();
		const known = heard.mock.calls[0]![0].mediaId;
		expect(known).toBe(mediaId === 'B84E-51' ? mediaId : 951);
		wrapper.requestImageUploadCancel(known);
		expect(calls.pop()).toEqual(['requestImageUploadCancel', mediaId]);
	}
});

test('only Android closes sheets from outside', () => {
	platform = 'android';
	expect(wrapper.subscribeAndroidModalClosed(() => {})).toBeDefined();
	platform = 'ios';
	expect(wrapper.subscribeAndroidModalClosed(() => {})).toBeUndefined();
});

describe('an exception report', () => {
	test('has defaults only when no options are given', () => {
		wrapper.logException(new TypeError('bad', { cause: 'why' }));
		wrapper.logException('text', { isHandled: true });
		expect(calls[0]?.[1]).toMatchObject({
			type: 'TypeError',
			message: 'bad',
			cause: { message: 'why' },
			context: {},
			tags: {},
			isHandled: false,
			handledBy: 'Unknown',
		});
		expect(calls[1]?.[1]).toEqual({ type: 'string', message: 'text', isHandled: true });
	});

	test('tells the caller when the host has it', () => {
		const done = vi.fn();
		wrapper.logException(new Error('bad'), {}, done);
		expect(done).not.toHaveBeenCalled();
		(calls[0]?.[2] as (answer: unknown) => void)('received');
		expect(done).toHaveBeenCalledExactlyOnceWith();
	});
});
