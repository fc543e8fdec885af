import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { unlock } from '../../lock-unlock';
import { type PrivateDispatch, store } from '../store';
import { offerFormer } from './offer-former';

registerTestBlocks();

const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;
const HOUR = 'Ebb, and all that somebody has written there in an hour';

const kept = new Map<string, string>();
beforeEach(() => {
	kept.clear();
	vi.stubGlobal('sessionStorage', {
		getItem: (name: string) => kept.get(name) ?? null,
		setItem: (name: string, value: string) => kept.set(name, value),
	});
	openWindow();
});
afterAll(() => void vi.unstubAllGlobals());

/** Opens the page's window anew: what followed the former one hears nothing any more. */
function openWindow(baseURI = 'https://quay.test/one/edit?post=101') {
	const tab = Object.assign(new EventTarget(), { visibilityState: 'visible', baseURI });
	vi.stubGlobal('document', tab);
}
const turn = (visibilityState: string) =>
	Object.assign(document, { visibilityState }).dispatchEvent(new Event('visibilitychange'));

function createSite() {
	const site = new RestSite().connect();
	const read = () => site.find('posts', 101)!;
	let minutes = 0;
	const write = (title: string, words: string) => {
		const raw = paragraph(words);
		const modified = `2999-02-03T09:0${++minutes}:00`;
		Object.assign(read(), { title: { raw: title }, content: { raw, rendered: raw }, modified });
	};
	write('Tides', HOUR);
	return { site, read, write };
}

async function open(site = createSite(), id = 101) {
	const registry = createRegistry(
		[coreStore, blockEditorStore, noticesStore, preferencesStore, store],
		defaultRegistry,
	);
	const load = registry.resolveSelect(coreStore);
	await load.getCurrentUser();
	const editor = unlock<PrivateDispatch>(registry.dispatch(store));
	const show = async () => {
		const post = (await load.getEntityRecord('postType', 'post', id))!;
		editor.setupEditor(post);
		const close = offerFormer(registry, post);
		onTestFinished(close);
		return close;
	};
	const close = await show();
	const getActions = () =>
		registry
			.select(noticesStore)
			.getNotices()
			.flatMap(({ actions }) => actions.filter((action) => 'onClick' in action));
	const offers = () => getActions().map(({ label }) => label);
	const closeNotice = () => registry.dispatch(noticesStore).removeNotice('former-versions');
	const restore = (index = 0) => {
		const { onClick } = getActions()[index]!;
		closeNotice();
		onClick();
	};
	const shown = () => registry.select(store).getEditedPostContent();
	const core = registry.dispatch(coreStore);
	const { getNotices } = registry.select(noticesStore);
	return {
		...site,
		core,
		getNotices,
		load,
		editor,
		show,
		close,
		offers,
		restore,
		closeNotice,
		shown,
	};
}
type Parts = Awaited<ReturnType<typeof open>>;

const OFFER = expect.stringMatching(/^Restore the former version \(February 3, 2999 9:0\d\sam/);

test.each<[string, (parts: Parts) => unknown]>([
	['comes back to the page', ({ editor }) => editor.refreshPost()],
	[
		'has the page save something else',
		({ editor }) => (editor.editPost({ excerpt: 'Low water' }), editor.autosave()),
	],
	[
		'opens the post again from a list',
		async ({ load, close, show }) => {
			close();
			await load.getEntityRecords('postType', 'post');
			await show();
		},
	],
])(
	'offers the version that a phone has replaced by an old one to whoever %s',
	async (_how, look) => {
		const parts = await open();
		const { editor, read, write, offers, restore, shown } = parts;
		write('Tides', `${HOUR}, says the phone`);
		await editor.refreshPost();
		expect(shown()).toBe(paragraph(`${HOUR}, says the phone`));
		expect(offers()).toEqual([]);

		write('Noon', 'Ebb, says the phone');
		await look(parts);
		expect(shown()).toBe(paragraph('Ebb, says the phone'));
		expect(offers()).toEqual([OFFER]);
		restore();
		await editor.savePost();
		expect(read()).toMatchObject({
			title: { raw: 'Tides' },
			content: { raw: paragraph(`${HOUR}, says the phone`) },
		});
	},
);

test('offers each version that is missing, whatever is restored, undone or saved, until the notice is closed', async () => {
	const { core, editor, write, offers, restore, closeNotice, shown } = await open();
	const LIST = 'Bread, lamp oil, two ropes and a new bucket';
	const CAKE = 'Please send me the recipe for the honey cake';
	for (const words of [LIST, CAKE]) {
		write('Tides', words);
		await editor.refreshPost();
	}
	expect(offers()).toEqual([OFFER, OFFER]);
	expect(new Set(offers()).size).toBe(2);
	const [first, second] = offers();
	restore(1);
	expect(shown()).toBe(paragraph(LIST));
	expect(offers()).toEqual([first, OFFER]);
	await editor.savePost();
	core.undo();
	expect(shown()).toBe(paragraph(CAKE));
	expect(offers()).toEqual([first, second]);
	editor.editPost({ content: paragraph(`${CAKE} again`) });
	restore(0);
	expect(shown()).toBe(paragraph(HOUR));
	core.undo();
	expect(shown()).toBe(paragraph(`${CAKE} again`));
	closeNotice();
	await editor.savePost();
	expect(offers()).toEqual([]);
});

test('repeats no offer, and makes none where the user has undone something', async () => {
	const { core, load, editor, read, write, offers, restore, getNotices } = await open();
	editor.editPost({ content: paragraph(`${HOUR}, and a few words more that are undone`) });
	read().status = 'publish';
	write('Tides', HOUR);
	await editor.autosave();
	core.undo();
	expect(offers()).toEqual([]);
	write('Tides', 'Ebb, says the phone');
	await editor.refreshPost();
	const [notice] = getNotices().filter(({ actions }) => actions.length > 0);
	editor.editPost({ excerpt: 'Low water' });
	await editor.savePost();
	expect(getNotices()).toContain(notice);
	const content = 'The boats are back, with more fish than ever';
	editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
	await editor.savePost();
	write('Tides', 'Ebb, says the phone again');
	await load.getEntityRecords('postType', 'post');
	restore();
	expect(offers()).toHaveLength(1);
});

test.each([
	['offers the text of a new post that was never saved', 1],
	['doesn’t offer that of another one that was saved', 0],
])('%s when a new post is begun', async (_what, count) => {
	const site = createSite();
	const { editor } = await open(site, 110);
	const reconnect = count > 0 ? site.site.refuse(/^(PUT|POST)/) : () => {};
	editor.editPost({ content: paragraph(HOUR) });
	turn('hidden');
	await editor.savePost();
	turn('visible');
	reconnect();
	openWindow();
	const next = {
		...site.site.find('posts', 110)!,
		id: 111,
		status: 'auto-draft',
		content: { raw: '' },
	};
	site.site.collections.posts!.push(next);
	const { offers } = await open(site, 111);
	expect(offers()).toHaveLength(count);
});

test('offers nothing for a post that was left', async () => {
	const { editor, close, write, offers, shown } = await open();
	write('Tides', 'Ebb, says the phone');
	await editor.refreshPost();
	expect(offers()).toHaveLength(1);
	close();
	write('Tides', 'Ebb');
	await editor.refreshPost();
	expect(shown()).toBe(paragraph('Ebb'));
	expect(offers()).toEqual([]);
});

test.each<
	[
		who: string,
		leave: (parts: Parts) => unknown,
		offers?: number,
		next?: (site: RestSite) => unknown,
	]
>([
	['whose page a browser has discarded', () => turn('hidden')],
	[
		'who loads the page again after a refused save',
		async ({ editor }) => {
			editor.editPost({ content: paragraph(`${HOUR}, and more`) });
			await editor.autosave();
			turn('hidden');
		},
	],
	[
		'who loads the page again while it makes the offer',
		async ({ editor }) => (await editor.refreshPost(), turn('hidden')),
	],
	[
		'who has written on beside the offer, and loses that in the same way',
		async ({ editor, write }) => {
			await editor.refreshPost();
			editor.editPost({ content: paragraph('The boats are back, with more fish than ever') });
			await editor.savePost();
			turn('hidden');
			write('Tides', 'Ebb, says the phone again');
		},
		2,
	],
	[
		'who saves, and looks at another post',
		async ({ editor, close }) => {
			await editor.refreshPost();
			editor.editPost({ excerpt: 'Low water' });
			await editor.savePost();
			close();
		},
	],
	[
		'unless the notice was closed',
		async ({ editor, closeNotice }) => (await editor.refreshPost(), closeNotice(), turn('hidden')),
		0,
	],
	[
		'but to nobody else',
		() => turn('hidden'),
		0,
		({ routes }) => routes.unshift([/^GET .*users.me$/, () => ({ id: 2 })]),
	],
	[
		'but not for another site',
		() => turn('hidden'),
		0,
		() => openWindow('https://quay.test/two/edit'),
	],
	[
		'unless that was damaged',
		() => (turn('hidden'), kept.forEach((_, key) => kept.set(key, '{'))),
		0,
	],
])('still offers what was replaced to somebody %s', async (_who, leave, count = 1, next) => {
	const site = createSite();
	const before = await open(site);
	turn('hidden');
	site.write('Tides', 'Ebb, says the phone');
	turn('visible');
	await leave(before);
	openWindow();
	next?.(site.site);
	const { offers } = await open(site);
	expect(offers()).toHaveLength(count);
});

test('brings back what was written while saves failed once the page was loaded again', async () => {
	const site = createSite();
	const { editor } = await open(site);
	const reconnect = site.site.refuse(/./, { code: 'cookie', message: 'Cookie check failed' });
	editor.editPost({ content: paragraph(`${HOUR}, and in another hour without a line`) });
	await editor.savePost();
	turn('hidden');
	reconnect();
	openWindow();
	const { offers, restore, shown } = await open(site);
	expect(offers()).toHaveLength(1);
	restore();
	expect(shown()).toBe(paragraph(`${HOUR}, and in another hour without a line`));
});
