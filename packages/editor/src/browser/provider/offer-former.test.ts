import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { expect, onTestFinished, test, vi } from 'vitest';
import { unlock } from '../../lock-unlock';
import { type PrivateDispatch, store } from '../store';
import { offerFormer } from './offer-former';

registerTestBlocks();

const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;
const HOUR = 'Ebb, and all that somebody has written there in an hour';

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
	return { read, write };
}

async function open(site = createSite()) {
	const registry = createRegistry(
		[coreStore, blockEditorStore, noticesStore, preferencesStore, store],
		defaultRegistry,
	);
	const load = registry.resolveSelect(coreStore);
	const editor = unlock<PrivateDispatch>(registry.dispatch(store));
	const post = (await load.getEntityRecord('postType', 'post', 101))!;
	editor.setupEditor(post);
	const close = offerFormer(registry, post);
	onTestFinished(close);
	const notices = () => registry.select(noticesStore).getNotices();
	return { ...site, registry, load, editor, post, close, notices };
}
type Parts = Awaited<ReturnType<typeof open>>;

test.each<[string, (parts: Parts) => unknown]>([
	['comes back to the page', ({ editor }) => editor.refreshPost()],
	[
		'has the page save something else',
		({ editor }) => (editor.editPost({ excerpt: 'Low water' }), editor.autosave()),
	],
	[
		'opens the post again from a list',
		async ({ registry, load, close, post }) => {
			close();
			await load.getEntityRecords('postType', 'post');
			onTestFinished(offerFormer(registry, post));
		},
	],
])(
	'offers the version that a phone has replaced by an old one to whoever %s',
	async (_how, look) => {
		const parts = await open();
		const { registry, editor, read, write, notices } = parts;
		const { getEditedPostContent } = registry.select(store);
		write('Tides', `${HOUR}, says the phone`);
		await editor.refreshPost();
		expect(getEditedPostContent()).toBe(paragraph(`${HOUR}, says the phone`));
		expect(notices()).toEqual([]);

		write('Noon', 'Ebb, says the phone');
		await look(parts);
		expect(getEditedPostContent()).toBe(paragraph('Ebb, says the phone'));
		expect(notices()).toMatchObject([{ actions: [{ label: 'Restore the former version' }] }]);
		(notices()[0]!.actions[0] as { onClick: () => void }).onClick();
		await editor.savePost();
		expect(read()).toMatchObject({
			title: { raw: 'Tides' },
			content: { raw: paragraph(`${HOUR}, says the phone`) },
		});
	},
);

test('offers all that was replaced, but nothing for a post that was left', async () => {
	const { registry, editor, close, write, notices } = await open();
	for (const old of ['Ebb, says the phone', 'Ebb']) {
		write('Tides', old);
		await editor.refreshPost();
	}
	expect(notices()).toHaveLength(2);
	close();
	expect(notices()).toEqual([]);
	write('Tides', 'Ebb');
	await editor.refreshPost();
	expect(registry.select(store).getEditedPostContent()).toBe(paragraph('Ebb'));
	expect(notices()).toEqual([]);
});

/** Opens the page's window anew: what followed the former one hears nothing any more. */
function openWindow() {
	const tab = Object.assign(new EventTarget(), { visibilityState: 'visible' });
	vi.stubGlobal('document', tab);
	return (visibilityState: string) =>
		Object.assign(tab, { visibilityState }).dispatchEvent(new Event('visibilitychange'));
}

test.each<[who: string, leave: (parts: Parts, hide: () => void) => unknown, offers?: number]>([
	['whose page a browser has discarded', (_parts, hide) => hide()],
	[
		'who loads the page again, as the notice of a refused save says',
		async ({ editor, notices }, hide) => {
			editor.editPost({ content: paragraph(`${HOUR}, and more`) });
			await editor.autosave();
			expect(notices()[0]!.content).toMatch('Reload to see that');
			hide();
		},
	],
	[
		'who loads the page again while it makes the offer',
		async ({ editor, notices }, hide) => {
			await editor.refreshPost();
			expect(notices()).toHaveLength(1);
			hide();
		},
	],
	[
		'who has written on beside the offer, and loses that in the same way',
		async ({ editor, write, notices }, hide) => {
			await editor.refreshPost();
			expect(notices()).toHaveLength(1);
			editor.editPost({ content: paragraph('The boats are back, with more fish than ever') });
			await editor.savePost();
			hide();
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
])('still offers what was replaced to somebody %s', async (_who, leave, offers = 1) => {
	const kept = new Map<string, string>();
	vi.stubGlobal('sessionStorage', {
		getItem: (name: string) => kept.get(name) ?? null,
		setItem: (name: string, value: string) => kept.set(name, value),
		removeItem: (name: string) => kept.delete(name),
	});
	onTestFinished(() => void vi.unstubAllGlobals());
	const turn = openWindow();
	const site = createSite();
	const before = await open(site);
	turn('hidden');
	site.write('Tides', 'Ebb, says the phone');
	turn('visible');
	await leave(before, () => turn('hidden'));
	openWindow();
	const { notices } = await open(site);
	const offer = { actions: [{ label: 'Restore the former version' }] };
	expect(notices()).toMatchObject(Array.from({ length: offers }, () => offer));
});
