import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, registerBlockType, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import {
	type PrivateDispatch as CoreDispatch,
	type EntityRecord,
	store as coreStore,
} from '@veltrane/core-data';
import { type Registry, createRegistry, defaultRegistry } from '@veltrane/data';
import { footer, layout, page, symbolFilled, verse } from '@veltrane/icons';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest';
import { unlock } from '../../lock-unlock';
import { store as phoneStore } from '../../store';
import { AUTOSAVE_NOTICE_ID } from '../../store/constants';
import { rename, restore, trash } from '../workspace/actions/operations';
import { type PrivateDispatch, type PrivateSelect, store } from '.';
import { localAutosaveClear, localAutosaveGet } from './local-autosave';
import { getFilteredTemplatePartBlocks } from './templates';

beforeAll(() => registerTestBlocks());
afterEach(() => void vi.unstubAllGlobals());

const AHEAD = '2999-02-03T09:00:00';
const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;
const SINGLE = ['postType', 'vt_template', 'plain//single'] as const;

async function open(id: number | string = 101, type = 'post') {
	const site = new RestSite().connect();
	const stores = [coreStore, blockEditorStore, noticesStore, preferencesStore, store];
	const registry = createRegistry(stores, defaultRegistry);
	const load = registry.resolveSelect(coreStore).getEntityRecord;
	const editor = unlock<PrivateDispatch>(registry.dispatch(store));
	editor.setupEditor((await load('postType', type, id))!);
	const notices = () => registry.select(noticesStore).getNotices();
	return {
		site,
		registry,
		load,
		editor,
		core: registry.dispatch(coreStore),
		select: unlock<PrivateSelect>(registry.select(store)),
		notices,
		told: () => notices().map(({ status, content }) => `${status}: ${content}`),
		press: () => (notices().at(-1)!.actions[0] as { onClick: () => void }).onClick(),
	};
}

const text = (words: string) => ({ raw: paragraph(words), rendered: words });

/** Changes the post on the site, as another page or a phone does when it saves the post. */
function writeElsewhere(site: RestSite, fields: object): void {
	const post = site.find('posts', 101)!;
	const modified = new Date(Date.parse(String(post.modified)) + 60_000).toISOString().slice(0, 19);
	Object.assign(post, fields, { modified });
}

/** Makes the site handle these requests without answering them, until its first route is removed. */
function loseAnswers(site: RestSite, line: string): void {
	const [route, answer] = site.routes.find(([each]) => each.test(line))!;
	const lose: typeof answer = async (call) => {
		await answer(call);
		throw { code: 'down' };
	};
	site.routes.unshift([route, lose]);
}

describe('saving', () => {
	it('publishes a post, and keeps the edits for as long as the site refuses', async () => {
		const { site, editor, select, told } = await open();
		editor.editPost({ title: 'Noon', status: 'publish' });
		const allow = site.refuse(/^PUT/);
		await editor.savePost();
		expect(told()).toEqual(['error: Publishing failed. You may not do that.']);
		expect([select.isEditedPostDirty(), select.isSavingPost()]).toEqual([true, false]);

		allow();
		const saving = editor.savePost();
		expect(told()).toEqual([]);
		await saving;
		expect(told()).toEqual(['success: Post published.']);
		expect(site.find('posts', 101)).toMatchObject({ status: 'publish', title: { raw: 'Noon' } });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('calls no save a success that was refused beside another one', async () => {
		const { site, core, editor, told } = await open();
		editor.editPost({ title: 'Noon' });
		site.refuse(/^PUT/);
		const saving = editor.savePost();
		await Promise.all([saving, core.saveEditedEntityRecord('postType', 'post', 101)]);
		expect(told()).toEqual(['error: Updating failed. You may not do that.']);
	});

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['Updating failed. You may not do that.', ({ site }) => site.refuse(/^PUT/)],
		[
			'Publishing failed. A file is not on your site yet.',
			({ editor }) => {
				const photo = createBlock('core/image', { url: 'file:///gull.jpg' });
				editor.resetEditorBlocks([photo]);
				editor.editPost({ status: 'publish' });
			},
		],
	])(
		'leaves the word to the last save, however late the site tells of the post’s type: %s',
		async (words, spoil) => {
			const parts = await open();
			const { site, editor, told } = parts;
			let tellOfType = () => {};
			const isLate = new Promise<void>((resolve) => (tellOfType = resolve));
			site.routes.unshift([/^GET \/vt\/v2\/types\/post$/, () => isLate]);
			editor.editPost({ title: 'Noon' });
			const saving = editor.savePost();
			await expect.poll(() => site.find('posts', 101)?.title).toMatchObject({ raw: 'Noon' });
			spoil(parts);
			editor.editPost({ title: 'Night' });
			await editor.savePost();
			tellOfType();
			await saving;
			expect(told()).toEqual([`error: ${words}`]);
		},
	);

	it('says that a post was published, and leads to it, also where its type is known later', async () => {
		const { site, editor, notices } = await open();
		let tellOfType = () => {};
		const isLate = new Promise<void>((resolve) => (tellOfType = resolve));
		const [route, answer] = site.routes.find(([each]) => each.test('GET /vt/v2/types/post'))!;
		const labels = { item_published: 'Q&amp;A published.', view_item: 'View Q&amp;A' };
		site.routes.unshift([
			route,
			(call) => isLate.then(async () => ({ ...((await answer(call)) as object), labels })),
		]);
		const saving = editor.savePost({ status: 'publish' });
		await expect.poll(() => site.find('posts', 101)?.status).toBe('publish');
		tellOfType();
		await saving;
		const actions = [{ label: 'View Q&A', url: site.find('posts', 101)!.link }];
		expect(notices()).toMatchObject([{ content: 'Q&A published.', actions }]);
	});

	it('forgets that an autosave has failed once the next one works, and no refusal of a press', async () => {
		const { site, editor, told } = await open(102);
		editor.editPost({ title: 'Rye' });
		const allow = site.refuse(/^POST|^PUT/);
		await editor.autosave();
		expect(told()).toEqual(['error: Updating failed. You may not do that.']);
		allow();
		await editor.autosave();
		expect(told()).toEqual([]);
		const allowAgain = site.refuse(/^PUT/);
		await editor.savePost();
		allowAgain();
		await editor.autosave();
		expect(told()).toEqual(['error: Updating failed. You may not do that.']);
	});

	it.each(['autosave', 'savePost'] as const)(
		'leads to an earlier autosave until `%s` stores a newer text',
		async (save) => {
			const { registry, editor, notices } = await open(102);
			registry.dispatch(noticesStore).createWarningNotice('', { id: AUTOSAVE_NOTICE_ID });
			const isOffered = () => notices().some(({ id }) => id === AUTOSAVE_NOTICE_ID);
			editor.editPost({ tags: [11] });
			await editor.savePost();
			expect(isOffered()).toBe(true);
			editor.editPost({ content: paragraph('Rye') });
			await editor[save]();
			expect(isOffered()).toBe(false);
		},
	);

	it('takes the status of a refused press back, so that no later save publishes', async () => {
		const { site, editor, select, told } = await open();
		const allow = site.refuse(/^PUT/);
		await editor.savePost({ status: 'publish', throwOnError: true });
		expect([told(), select.isSavingPost()]).toEqual([
			['error: Publishing failed. You may not do that.'],
			false,
		]);
		allow();
		editor.editPost({ title: 'Noon' });
		await editor.savePost();
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Noon' } });
	});

	it('keeps saying that a publishing failed once the words alone are saved, until somebody else publishes', async () => {
		const { site, core, editor, select, told } = await open();
		const allow = site.refuse(/^PUT/);
		editor.editPost({ title: 'Half a' });
		await editor.savePost({ status: 'publish' });
		allow();
		await editor.autosave();
		expect(select.isEditedPostDirty()).toBe(false);
		editor.forgetFailedSave();
		expect(told()).toEqual(['error: Publishing failed. You may not do that.']);
		await core.saveEntityRecord('postType', 'post', { id: 101, status: 'publish' });
		editor.forgetFailedSave();
		expect(told()).toEqual([]);
	});

	it('forgets the refusal of a status that somebody thinks better of, and keeps one that is chosen again', async () => {
		const { site, editor, select, told } = await open();
		const allow = site.refuse(/^PUT/);
		editor.editPost({ status: 'publish' });
		await editor.savePost();
		expect(told()).toHaveLength(1);
		editor.editPost({ status: 'draft' });
		editor.forgetFailedSave();
		expect(told()).toEqual([]);
		await editor.savePost({ status: 'publish' });
		allow();
		editor.editPost({ title: 'Noon' });
		const saving = editor.savePost();
		editor.editPost({ status: 'publish' });
		await saving;
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Noon' } });
		expect(select.getEditedPostAttribute('status')).toBe('publish');
	});

	it('takes no press back that the site has been asked for', async () => {
		const { site, editor, select } = await open();
		const saving = editor.savePost({ status: 'publish' });
		await expect.poll(() => select.isPressSent()).toBe(true);
		expect(editor.takePressBack()).toBe(false);
		await saving;
		expect(site.find('posts', 101)).toMatchObject({ status: 'publish' });
	});

	it.each([
		['a post that everybody reads', { status: 'publish' }],
		['a password', { status: 'publish', password: 'hunter2' }],
		['a date', { status: 'future', date: AHEAD }],
	])('leaves %s as it was chosen, whatever is undone and redone', async (_what, access) => {
		const { site, core, editor } = await open();
		const saved = () => site.find('posts', 101);
		editor.editPost({ title: 'Noon' });
		// The user chooses to publish the post, and then decides otherwise.
		editor.editPost({ status: 'publish' });
		editor.editPost({ status: 'draft' });
		core.undo();
		await editor.savePost();
		expect(saved()).toMatchObject({ status: 'draft', title: { raw: 'A morning by the sea' } });
		editor.editPost(access);
		await editor.savePost();
		core.redo();
		await editor.savePost();
		expect(saved()).toMatchObject({ ...access, title: { raw: 'Noon' } });
	});

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['a save by keys', ({ editor }) => editor.savePost()],
		[
			'the panel for several records',
			({ editor, told }) => {
				const dirtyEntityRecords = [{ kind: 'postType', name: 'post', key: 101 }];
				editor.saveDirtyEntities({ dirtyEntityRecords });
				return expect.poll(told).toEqual(['success: Site updated.']);
			},
		],
	])('schedules nothing by %s before there is a date to come', async (_way, save) => {
		const parts = await open();
		const { site, editor, select } = parts;
		editor.editPost({ title: 'Half a', status: 'future' });
		await save(parts);
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Half a' } });
		expect(select.getEditedPostAttribute('status')).toBe('future');
		editor.editPost({ date: AHEAD });
		await editor.savePost();
		expect(site.find('posts', 101)).toMatchObject({ status: 'future', date: AHEAD });
	});

	it('says what a schedule lacks, and calls it no success', async () => {
		const { site, editor, told } = await open();
		const lacksDate = ['error: Scheduling failed. Choose a date in the future.'];
		editor.editPost({ status: 'future' });
		await editor.savePost();
		expect(told()).toEqual(lacksDate);
		editor.editPost({ date: AHEAD });
		await editor.savePost();
		expect(told()).toEqual(['success: Post scheduled.']);
		editor.editPost({ date: '2020-01-01T00:00:00' });
		await editor.savePost();
		expect(told()).toEqual(lacksDate);
		expect(site.find('posts', 101)).toMatchObject({ status: 'future', date: AHEAD });
	});

	it('shows nobody what is to have a password before that is typed, and says so', async () => {
		const { site, editor, select, told } = await open();
		const stored = () => site.find('posts', 101);
		editor.editPost({ title: 'Noon', password: true });
		await editor.savePost();
		expect([told(), stored()?.title]).toMatchObject([['success: Draft saved.'], { raw: 'Noon' }]);
		await editor.savePost({ status: 'publish' });
		expect(told()).toEqual(['error: Publishing failed. Use a secure password']);
		expect(stored()?.status).toBe('draft');

		const secret = { status: 'publish', password: 'hunter2', title: { raw: 'Noon' } };
		editor.editPost({ password: 'hunter2' });
		await editor.savePost({ status: 'publish' });
		expect(stored()).toMatchObject(secret);
		editor.editPost({ title: 'Night', password: true });
		await editor.savePost();
		expect(told()).toEqual(['error: Updating failed. Use a secure password']);
		const dirtyEntityRecords = [{ kind: 'postType', name: 'post', key: 101 }];
		editor.saveDirtyEntities({ dirtyEntityRecords });
		await expect.poll(told).toContain('error: Saving failed. Use a secure password');
		expect(stored()).toMatchObject(secret);

		editor.editPost({ status: 'private' });
		await editor.savePost();
		expect(stored()).toMatchObject({ status: 'private', password: '', title: { raw: 'Night' } });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('publishes a post without a password, also where a caller says so by null', async () => {
		const { site, editor, select } = await open();
		editor.editPost({ password: null });
		expect(select.getEditedPostVisibility()).toBe('public');
		await editor.savePost({ status: 'publish' });
		expect(site.find('posts', 101)).toMatchObject({ status: 'publish', password: '' });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('keeps the readers of a published post from what is written behind a new password', async () => {
		const { site, editor } = await open(102);
		editor.editPost({ title: 'Secret', password: 'hunter2', status: 'future' });
		await editor.savePost();
		const saved = { status: 'publish', password: 'hunter2', title: { raw: 'Secret' } };
		expect(site.find('posts', 102)).toMatchObject(saved);
	});

	it('makes a post private without the password that it had or was about to get', async () => {
		const { site, editor, select } = await open(102);
		editor.editPost({ password: 'hunter2' });
		await editor.savePost();
		editor.editPost({ password: 'hunter3' });
		editor.editPost({ status: 'private' });
		await editor.savePost();
		expect(site.find('posts', 102)).toMatchObject({ status: 'private', password: '' });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('asks the site what it has when the answer to a save got lost', async () => {
		const { site, editor, select, told } = await open();
		// The site trims the title, and stores the tags in another order. Even so, the editor has to
		// recognise that the site has stored what it was sent.
		const [route, answer] = site.routes.find(([each]) => each.test('PUT /vt/v2/posts/101'))!;
		const data = { title: 'Noon', status: 'publish', tags: [11, 12] };
		site.routes.unshift([route, (call) => answer({ ...call, data })]);
		loseAnswers(site, 'PUT /vt/v2/posts/101');
		editor.editPost({ title: 'Noon ', tags: [12, 11] });
		await editor.savePost({ status: 'publish' });
		expect(told()).toEqual(['success: Post published.']);
		expect(select.getCurrentPost()).toMatchObject({ status: 'publish', title: 'Noon ' });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('keeps what is written while a press waits for a file', async () => {
		const { site, editor, select } = await open();
		let end = () => {};
		editor.holdPost(new Promise<void>((resolve) => (end = resolve)), { isUpload: true });
		const publishing = editor.savePost({ status: 'publish' });
		editor.editPost({ title: 'Noon' });
		await expect.poll(() => select.isEditedPostAutosaveable()).toBe(true);
		await editor.autosave();
		expect(select.isPublishingPost()).toBe(true);
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Noon' } });
		end();
		await publishing;
		expect(site.find('posts', 101)).toMatchObject({ status: 'publish', title: { raw: 'Noon' } });
	});

	it.each<[string, EntityRecord, (editor: PrivateDispatch, other: EntityRecord) => void, string[]]>(
		[
			[
				'is published',
				{ status: 'publish' },
				() => {},
				['warning: This is published already. Save again to change it for its readers.'],
			],
			[
				'is published, and has no place for it any more,',
				{ status: 'publish' },
				(editor) => editor.editPost({ title: undefined }),
				[],
			],
			['is saved as a draft', { status: 'draft' }, () => {}, []],
			['is scheduled', { status: 'future', date: AHEAD }, () => {}, []],
			[
				'is published, and left here',
				{ status: 'publish' },
				(editor, other) => editor.setupEditor(other),
				[],
			],
			[
				'is published while it is left here for a moment',
				{ status: 'publish' },
				(editor) => void editor.leavePost({ type: 'post', id: 101 }),
				[],
			],
			[
				'is published while a press waits here',
				{ status: 'publish' },
				(editor) => void editor.savePost({ status: 'publish' }),
				[],
			],
		],
	)(
		'says that a file has come too late for readers, if it has: the post %s by somebody else',
		async (_what, fields, act, notices) => {
			const { site, core, editor, load, told } = await open();
			const other = await load('postType', 'post', 102);
			let arrive = () => {};
			const upload = new Promise<void>((resolve) => (arrive = resolve));
			editor.holdPost(upload, { isUpload: true });
			editor.editPost({ title: 'With a picture' });
			act(editor, other!);
			core.receiveEntityRecords('postType', 'post', { ...site.find('posts', 101), ...fields });
			arrive();
			await upload;
			expect(told()).toEqual(notices);
		},
	);

	it.each([
		['a file that comes into a post that was out before', 102, true],
		['a tag that somebody else’s press has not waited for', 101, false],
	])('warns of no late readers for %s', async (_what, id, isUpload) => {
		const { site, core, editor, told } = await open(id);
		let arrive = () => {};
		const work = new Promise<void>((resolve) => (arrive = resolve));
		editor.holdPost(work, { isUpload });
		editor.editPost({ title: 'With a picture' });
		core.receiveEntityRecords('postType', 'post', { ...site.find('posts', id), status: 'publish' });
		arrive();
		await work;
		expect(told()).toEqual([]);
	});

	it('has the panel for several records wait for a file on its way into a published post', async () => {
		const { site, editor } = await open(102);
		const show = (url: string) => editor.resetEditorBlocks([createBlock('core/image', { url })]);
		let arrive = () => {};
		editor.holdPost(new Promise<void>((resolve) => (arrive = resolve)), { isUpload: true });
		show('file:///gull.jpg');
		const dirtyEntityRecords = [{ kind: 'postType', name: 'post', key: 102 }];
		const saving = new Promise<readonly unknown[]>((resolve) => {
			editor.saveDirtyEntities({ dirtyEntityRecords, onSave: (all) => (resolve(all), all) });
		});
		await new Promise((resolve) => setTimeout(resolve));
		show('https://quay.test/gull.jpg');
		arrive();
		expect(await saving).toEqual([expect.objectContaining({ id: 102 })]);
		expect(site.find('posts', 102)?.content).toMatchObject({
			raw: expect.stringContaining('quay.test/gull'),
		});
	});

	const waysToPublish: [string, (editor: PrivateDispatch) => Promise<void>][] = [
		['the press', (editor) => editor.savePost({ status: 'publish' })],
		[
			'a save by keys',
			(editor) => {
				editor.editPost({ status: 'publish' });
				return editor.savePost();
			},
		],
		[
			'the panel for several records',
			(editor) => {
				editor.editPost({ status: 'publish' });
				const dirtyEntityRecords = [{ kind: 'postType', name: 'post', key: 101 }];
				return new Promise((resolve) => {
					const onSave = (results: readonly (EntityRecord | undefined)[]) => (resolve(), results);
					editor.saveDirtyEntities({ dirtyEntityRecords, onSave });
				});
			},
		],
	];

	it.each(waysToPublish)(
		'publishes nothing without what %s has waited for',
		async (_way, publish) => {
			const { site, editor, told } = await open();
			const holdOne = () => {
				let fail = () => {};
				editor.holdPost(new Promise((_resolve, reject) => (fail = reject)), { isUpload: true });
				return fail;
			};
			let fail = holdOne();
			const publishing = publish(editor);
			fail();
			await publishing;
			expect(told()).toContain('error: Publishing failed.');
			expect(site.find('posts', 101)?.status).toBe('draft');

			await publish(editor);
			editor.editPost({ title: 'Noon' });
			fail = holdOne();
			const updating = editor.savePost({ status: 'publish' });
			fail();
			await updating;
			expect(site.find('posts', 101)).toMatchObject({ status: 'publish', title: { raw: 'Noon' } });
		},
	);

	it.each(waysToPublish)(
		'publishes no file of the phone by %s, however often that is tried',
		async (_way, publish) => {
			const { site, registry, editor, told } = await open();
			const show = (url: string) => editor.resetEditorBlocks([createBlock('core/image', { url })]);
			const stored = () => site.find('posts', 101);
			show('file:///gull.jpg');
			for (const _press of ['first', 'second']) {
				await publish(editor);
				expect(told()).toContain('error: Publishing failed. A file is not on your site yet.');
				expect(stored()?.status).toBe('draft');
				registry.dispatch(noticesStore).removeAllNotices();
			}
			show('https://quay.test/gull.jpg');
			await publish(editor);
			expect(stored()?.status).toBe('publish');
		},
	);

	it.each(waysToPublish)(
		'adds no file of the phone to a published post by %s, and leaves those that it has',
		async (_way, save) => {
			const { site, core, editor, told } = await open();
			const stored = () => site.find('posts', 101)!;
			const [former, added] = ['file:///tern.jpg', 'file:///gull.jpg'].map((url) =>
				createBlock('core/image', { url }),
			);
			Object.assign(stored(), { status: 'publish', content: { raw: serialize([former!]) } });
			core.receiveEntityRecords('postType', 'post', stored());
			editor.resetEditorBlocks([former!, added!]);
			await save(editor);
			expect(told()).toContain('error: Updating failed. A file is not on your site yet.');
			expect(stored().content).not.toMatchObject({ raw: expect.stringContaining('gull') });
			editor.resetEditorBlocks([former!, createBlock('core/paragraph', { content: 'Ebb' })]);
			await save(editor);
			expect(stored().content).toMatchObject({ raw: expect.stringContaining('Ebb') });
		},
	);

	it('publishes a link to a file that is on no site', async () => {
		registerBlockType('test/button', {
			title: 'Button',
			attributes: { url: { type: 'string' } },
			save: () => null,
		});
		const { site, editor } = await open();
		const url = 'file://server/plans/house.pdf';
		editor.resetEditorBlocks([createBlock('test/button', { url })]);
		await editor.savePost({ status: 'publish' });
		expect(site.find('posts', 101)?.status).toBe('publish');
	});

	it('has a post wait only for what was begun in it, and for none of another’s saves', async () => {
		const { site, editor, select, load, told } = await open();
		const [draft, other] = [
			await load('postType', 'post', 101),
			await load('postType', 'post', 102),
		];
		const holdOne = () => {
			let fail = () => {};
			editor.holdPost(new Promise((_resolve, reject) => (fail = reject)), { isUpload: true });
			return fail;
		};
		const fail = holdOne();
		const publishing = editor.savePost({ status: 'publish' });
		editor.setupEditor(other!);
		expect(select.isSavingPost()).toBe(false);
		const failOther = holdOne();
		editor.editPost({ title: 'Noon' });
		failOther();
		await expect.poll(() => select.getPendingWork()).toEqual([]);
		await editor.savePost();
		expect(site.find('posts', 102)).toMatchObject({ title: { raw: 'Noon' } });
		expect(told()).toEqual(['success: Post updated.']);

		fail();
		await publishing;
		expect(told()).toEqual(['error: A morning by the sea: Publishing failed.']);
		expect(site.find('posts', 101)?.status).toBe('draft');
		editor.setupEditor(draft!);
		expect(select.getEditedPostAttribute('status')).toBe('draft');
	});

	it('doesn’t know whether a press without an answer has published a post, until the site tells', async () => {
		const { site, editor, select, told } = await open();
		const stored = () => site.find('posts', 101);
		loseAnswers(site, 'PUT /vt/v2/posts/101');
		const comeBack = site.refuse(/^GET .*posts.101/);
		await editor.savePost({ status: 'publish' });
		site.routes.shift();
		expect(told()).toEqual(['error: Publishing may have failed.']);
		editor.editPost({ title: 'Half a' });
		await editor.autosave();
		expect(told()).toContain('error: Publishing may have failed.');
		editor.holdPost(Promise.reject(), { isUpload: true });
		await editor.savePost({ status: 'publish' });
		expect(told()).toContain('error: Publishing may have failed.');
		comeBack();
		// The autosave finds out that the post is published while the save still waits for its turn.
		await Promise.all([editor.autosave(), editor.savePost()]);
		expect(told()).toEqual([
			'error: Updating failed. This is published already. Save again to change it for its readers.',
		]);
		expect(stored()).toMatchObject({ status: 'publish', title: { raw: 'A morning by the sea' } });
		expect(select.isCurrentPostPublished()).toBe(true);
		await editor.savePost();
		expect(told()).toEqual(['success: Post updated.']);
		expect(stored()).toMatchObject({ status: 'publish', title: { raw: 'Half a' } });
	});

	it.each([0, 1, 2])(
		'changes a draft that was published elsewhere for its readers only once that was told: after %i autosaves',
		async (count) => {
			const { site, editor, told } = await open();
			const stored = () => site.find('posts', 101)!;
			stored().status = 'publish';
			for (const title of ['Half', 'Half a'].slice(0, count)) {
				editor.editPost({ title });
				await editor.autosave();
			}
			editor.editPost({ title: 'Half a thought' });
			await editor.savePost();
			const words = 'This is published already. Save again to change it for its readers.';
			expect(told()).toEqual([expect.stringContaining(words)]);
			expect(stored().title).toMatchObject({ raw: 'A morning by the sea' });
			await editor.savePost();
			expect(told()).toEqual(['success: Post updated.']);
			expect(stored().title).toMatchObject({ raw: 'Half a thought' });
		},
	);

	it('publishes a draft by one press that was published elsewhere, but taken back since', async () => {
		const { site, registry, editor, told } = await open();
		editor.editPost({ title: 'A thought' });
		for (const status of ['publish', 'draft']) {
			writeElsewhere(site, { status });
			await registry.resolveSelect(coreStore).getEntityRecords('postType', 'post', { status });
		}
		await editor.savePost({ status: 'publish' });
		expect(told()).toEqual(['success: Post published.']);
	});

	it('says that a post is in the trash, also if it was put there elsewhere', async () => {
		const { site, editor, told } = await open();
		writeElsewhere(site, { status: 'trash' });
		await editor.refreshPost();
		editor.editPost({ title: 'A thought' });
		await editor.savePost();
		expect(told()).toEqual(['success: Post trashed.']);
	});

	it('changes a post for its readers at once that was seen to be published before it was written on', async () => {
		const { site, editor, told } = await open();
		editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Half' })]);
		await editor.savePost();
		writeElsewhere(site, { status: 'publish' });
		await editor.refreshPost();
		editor.editPost({ title: 'Half a thought' });
		await editor.savePost();
		expect(told()).toEqual(['success: Post updated.']);
	});

	it.each([
		['pending', 0],
		['pending', 1],
		['pending', 2],
		['private', 0],
		['future', 0],
	])(
		'takes a post that was published elsewhere from its readers by "%s" only once that was told: after %i autosaves',
		async (status, count) => {
			const { site, editor, told } = await open();
			const stored = () => site.find('posts', 101)!;
			stored().status = 'publish';
			editor.editPost({ status, date: AHEAD });
			for (const title of ['Half', 'Half a'].slice(0, count)) {
				editor.editPost({ title });
				await editor.autosave();
			}
			await editor.savePost();
			expect(told()).toEqual([expect.stringContaining('take it from its readers.')]);
			expect(stored().status).toBe('publish');
			await editor.savePost();
			expect(stored().status).toBe(status);
		},
	);

	it('takes a published post from its readers at once, though it is private by now', async () => {
		const { site, editor } = await open(102);
		site.find('posts', 102)!.status = 'private';
		editor.editPost({ status: 'draft' });
		await editor.savePost();
		expect(site.find('posts', 102)!.status).toBe('draft');
	});

	it('warns nobody of what they publish themselves during an autosave', async () => {
		const { site, core, editor, told } = await open();
		editor.editPost({ status: 'publish' });
		const publishing = core.saveEntityRecord('postType', 'post', { id: 101, status: 'publish' });
		await Promise.all([publishing, editor.autosave()]);
		expect(site.find('posts', 101)?.status).toBe('publish');
		expect(told()).toEqual([]);
	});

	it.each<[string, (editor: PrivateDispatch) => unknown]>([
		['the next press', (editor) => editor.savePost({ status: 'publish' })],
		['an autosave', (editor) => (editor.editPost({ title: 'Half a' }), editor.autosave())],
		['an autosave that has nothing to keep', (editor) => editor.autosave()],
	])('hears by %s that a post was published', async (_how, ask) => {
		const { site, editor, select, told } = await open();
		loseAnswers(site, 'PUT /vt/v2/posts/101');
		const comeBack = site.refuse(/^GET .*posts.101/);
		await editor.savePost({ status: 'publish' });
		site.routes.shift();
		await ask(editor);
		expect(told()[0]).toMatch('Publishing may have failed.');
		comeBack();
		await ask(editor);
		expect(told()).toEqual(['success: Post published.']);
		expect(select.getCurrentPost()).toMatchObject({
			status: 'publish',
			title: 'A morning by the sea',
		});
	});

	it('calls no words published that the site has refused, though somebody else has published the post', async () => {
		const { site, editor, select } = await open();
		const refuse: (typeof site.routes)[number] = [
			/^PUT .*posts.101/,
			() => {
				site.find('posts', 101)!.status = 'publish';
				return Promise.reject({ message: 'Too long.' });
			},
		];
		site.routes.unshift(refuse);
		editor.editPost({ title: 'Noon' });
		await editor.savePost({ status: 'publish' });
		expect(select.getEditedPostAttribute('title')).toBe('Noon');
		expect(select.isEditedPostDirty()).toBe(true);
		site.routes.shift();
		await editor.savePost();
		expect(site.find('posts', 101)?.title).toMatchObject({ raw: 'Noon' });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it.each([
		[true, 'Updating failed.', {}],
		[false, 'Updating failed.', {}],
		[true, 'Publishing may have failed.', { status: 'publish' }],
	])(
		'calls no post published whose last words were refused since, with that notice open: %j, "%s"',
		async (isOpen, words, options) => {
			const { site, registry, editor, told } = await open();
			loseAnswers(site, 'PUT /vt/v2/posts/101');
			const comeBack = site.refuse(/^GET .*posts.101/);
			await editor.savePost({ status: 'publish' });
			site.routes.shift();
			editor.editPost({ title: 'Half a' });
			await editor.savePost(options);
			expect(told()).toEqual([`error: ${words} You may not do that.`]);
			if (!isOpen) registry.dispatch(noticesStore).removeAllNotices();
			comeBack();
			await editor.autosave();
			expect(site.find('posts', 101)).toMatchObject({ title: { raw: 'A morning by the sea' } });
			expect(told()).toEqual([
				'warning: This is published already. Save again to change it for its readers.',
			]);
		},
	);

	it('takes a post back whose status was thought better of, also where that has got no answer', async () => {
		const { site, editor } = await open();
		loseAnswers(site, 'PUT /vt/v2/posts/101');
		const comeBack = site.refuse(/^GET .*posts.101/);
		editor.editPost({ status: 'publish' });
		await editor.savePost();
		editor.editPost({ status: 'draft' });
		site.routes.shift();
		comeBack();
		expect(site.find('posts', 101)?.status).toBe('publish');
		await editor.autosave();
		editor.editPost({ title: 'Half a' });
		await editor.savePost();
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Half a' } });
	});

	it('saves again what was written during a save, but no status that was chosen while that waited', async () => {
		const { site, editor, select } = await open();
		let end = () => {};
		editor.holdPost(new Promise<void>((resolve) => (end = resolve)));
		editor.editPost({ title: 'A' });
		const saves = [editor.savePost()];
		expect(select.isSavingPost()).toBe(true);
		editor.editPost({ title: 'B', tags: [11] });
		saves.push(editor.savePost(), editor.savePost());
		editor.editPost({ title: 'C', status: 'publish' });
		end();
		await Promise.all(saves);
		const saved = { status: 'draft', title: { raw: 'C' }, tags: [11] };
		expect(site.find('posts', 101)).toMatchObject(saved);
		expect(select.getEditedPostAttribute('status')).toBe('publish');

		const publishing = editor.savePost({ status: 'publish' });
		await expect.poll(() => site.log.at(-1)).toMatch(/^PUT/);
		editor.editPost({ status: 'draft', title: 'D' });
		await Promise.all([publishing, editor.savePost()]);
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'D' } });
	});

	it('saves no post of which nothing was written, and none that was deleted', async () => {
		const { site, core, editor, select } = await open(110);
		await editor.savePost();
		expect(site.log.filter((line) => line.startsWith('PUT'))).toEqual([]);
		editor.editPost({ excerpt: 'Soon' });
		expect(select.isEditedPostSaveable()).toBe(true);
		await core.deleteEntityRecord('postType', 'post', 110, { force: true });
		editor.editPost({ title: 'Late' });
		await editor.savePost();
		expect(site.find('posts', 110)).toBeUndefined();
	});

	it('autosaves beside a published post, once the last autosave is known and nobody objects', async () => {
		const { site, editor, select, told } = await open(102);
		editor.editPost({ title: 'Rye' });
		expect(select.isEditedPostAutosaveable()).toBe(false);
		await expect.poll(() => select.isEditedPostAutosaveable()).toBe(true);
		editor.lockPostAutosaving('upload');
		expect([select.isEditedPostAutosaveable(), select.isPostSavingLocked()]).toEqual([
			false,
			false,
		]);
		editor.unlockPostAutosaving('upload');

		expect(await editor.__unstableSaveForPreview()).toContain('preview_id=');
		expect(select.getAutosaveAttribute('title')).toBe('Rye');
		expect(site.find('posts', 102)).toMatchObject({ title: { raw: 'How we bake our bread' } });
		expect(told()).toEqual([]);

		site.refuse(/autosaves/, { code: 'down', message: '<p>Down</p>' });
		await editor.autosave();
		expect(told()).toEqual(['error: Updating failed.']);
		expect(select.getEditedPostAttribute('title')).toBe('Rye');
	});

	it('autosaves a draft itself, after which nothing of it waits but what was written since', async () => {
		const { site, core, editor, select, told } = await open();
		const write = (content: string) =>
			unlock<CoreDispatch>(core).inputEntityBlocks('postType', 'post', 101, [
				createBlock('core/paragraph', { content }),
			]);
		write('Ebb');
		const allow = site.refuse(/^POST/);
		await editor.autosave();
		expect(told()).toEqual(['error: Updating failed. You may not do that.']);
		allow();
		await editor.autosave();
		expect(told()).toEqual([]);
		const { content, modified } = site.find('posts', 101)!;
		expect(content).toMatchObject({ raw: select.getEditedPostContent() });
		expect(select.getCurrentPost()).toMatchObject({ modified, date: modified });
		expect(select.isEditedPostDirty()).toBe(false);
		write('Flood');
		const [route, answer] = site.routes.find(([each]) =>
			each.test('POST /vt/v2/posts/1/autosaves'),
		)!;
		site.routes.unshift([route, (call) => (write('Tide'), answer(call))]);
		await editor.autosave();
		expect(select.isEditedPostDirty()).toBe(true);
		expect(select.getEditedPostContent()).toContain('Tide');
	});

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['saves itself', ({ editor }) => editor.autosave()],
		['is saved', ({ editor }) => editor.savePost()],
	])('leaves alone what was written elsewhere in a draft that %s', async (_how, save) => {
		const parts = await open();
		const { site, editor, select } = parts;
		const text = (raw: string) => ({ raw, rendered: raw });
		const [title, content] = [text('Theirs'), text(paragraph('Theirs'))];
		Object.assign(site.find('posts', 101)!, { title, content });
		editor.editPost({ excerpt: 'Mine' });
		await save(parts);
		expect(site.find('posts', 101)).toMatchObject({ title, content, excerpt: { raw: 'Mine' } });
		expect(select.getEditedPostContent()).toBe(content.raw);
		editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Ebb' })]);
		await save(parts);
		expect(site.find('posts', 101)).toMatchObject({ title, content: { raw: paragraph('Ebb') } });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it.each<[string, (editor: PrivateDispatch) => unknown]>([
		['an autosave', (editor) => editor.autosave()],
		['a save', (editor) => editor.savePost()],
		['a press of "Publish"', (editor) => editor.savePost({ status: 'publish' })],
		[
			'the panel for several records',
			(editor) => {
				const dirtyEntityRecords = [{ kind: 'postType', name: 'post', key: 110 }];
				editor.saveDirtyEntities({ dirtyEntityRecords });
			},
		],
	])(
		'keeps what a template has put into a new post, where its title alone is written: by %s',
		async (_way, save) => {
			const { site, editor, load, select } = await open(110);
			const hours = 'Opening hours: 8 to 17';
			editor.setupEditor((await load('postType', 'post', 110))!, undefined, [
				['core/paragraph', { content: hours }],
			]);
			expect(select.isEditedPostDirty()).toBe(false);
			editor.editPost({ title: 'Bakery' });
			await save(editor);
			await expect.poll(() => select.isEditedPostDirty()).toBe(false);
			expect(site.find('posts', 110)).toMatchObject({
				title: { raw: 'Bakery' },
				content: { raw: paragraph(hours) },
			});
		},
	);

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['a save', ({ editor }) => editor.savePost()],
		['an autosave', ({ editor }) => editor.autosave()],
	])(
		'shows what was written elsewhere once %s of something else tells of it',
		async (_by, save) => {
			const parts = await open();
			const { site, core, editor, select } = parts;
			editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
			await editor.savePost();
			writeElsewhere(site, { content: text('Theirs') });
			editor.editPost({ excerpt: 'Mine' });
			await save(parts);
			expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));
			core.undo();
			expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));
		},
	);

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['a save', ({ editor }) => editor.savePost()],
		['an autosave', ({ editor }) => editor.autosave()],
		['"Rename"', ({ registry, select }) => rename(registry, select.getCurrentPost(), 'Mine')],
	])(
		'keeps the block that a file is on its way into, though %s tells of words from elsewhere',
		async (_by, save) => {
			const parts = await open();
			const { site, editor, select } = parts;
			const write = (content: string) =>
				editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
			write('A picture');
			const blocks = select.getEditorBlocks();
			let arrive = () => {};
			editor.holdPost(new Promise<void>((resolve) => (arrive = resolve)), { isUpload: true });
			await editor.savePost();
			writeElsewhere(site, { content: text('Theirs') });
			editor.editPost({ title: 'Mine' });
			await save(parts);
			expect(select.getEditorBlocks()).toBe(blocks);
			arrive();
			write('A picture, arrived');
			await editor.savePost();
			expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Theirs') });
			await editor.savePost();
			expect(site.find('posts', 101)!.content).toMatchObject({
				raw: paragraph('A picture, arrived'),
			});
		},
	);

	it('shows what was written elsewhere once the page is looked at again, unless somebody writes here', async () => {
		const { site, registry, core, editor, select } = await open();
		const write = (content: string) =>
			editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
		write('Mine');
		await editor.savePost();
		writeElsewhere(site, { content: text('Theirs') });
		await editor.refreshPost();
		expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));
		core.undo();
		expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));

		write('Mine');
		await editor.savePost();
		writeElsewhere(site, { content: text('Theirs') });
		// The list of posts brings the new text into the record, but the blocks that were saved before still
		// hide it.
		await registry.resolveSelect(coreStore).getEntityRecords('postType', 'post');
		await editor.refreshPost();
		expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));

		writeElsewhere(site, { content: text('Theirs again') });
		const looking = editor.refreshPost();
		write('Mine again');
		await looking;
		expect(select.getEditedPostContent()).toBe(paragraph('Mine again'));
	});

	it('spares what was written elsewhere while a closed laptop had the site’s answer, but hadn’t read it', async () => {
		vi.useFakeTimers({ toFake: ['Date'] });
		onTestFinished(() => void vi.useRealTimers());
		const { site, editor } = await open();
		editor.editPost({ content: paragraph('Mine') });
		const [route, answer] = site.routes.find(([each]) => each.test('GET /vt/v2/posts/101'))!;
		const sleep: typeof answer = async (call) => {
			const early = structuredClone(await answer(call));
			site.routes.shift();
			writeElsewhere(site, { content: text('Theirs') });
			vi.setSystemTime(Date.now() + 3_600_000);
			return early;
		};
		site.routes.unshift([route, sleep]);
		await editor.autosave();
		expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Theirs') });
	});

	it('brings no text back by undo or redo over one that was written elsewhere, but all others', async () => {
		const { site, core, editor, select } = await open();
		const excerpt = () => select.getEditedPostAttribute('excerpt');
		editor.editPost({ excerpt: 'Mine' });
		editor.editPost({ title: 'Mine' });
		await editor.savePost();
		editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
		core.undo();
		writeElsewhere(site, { title: { raw: 'Theirs' }, content: text('Theirs') });
		await editor.refreshPost();
		core.redo();
		expect(select.getEditedPostContent()).toBe(paragraph('Theirs'));
		core.undo();
		expect([select.getEditedPostAttribute('title'), excerpt()]).toEqual(['Theirs', '']);
		core.redo();
		expect(excerpt()).toBe('Mine');
	});

	const REPLACES = 'This was changed elsewhere. Reload to see that, or save again to replace it.';

	it.each<[string, string, number, string]>([
		['draft', 'draft', 0, REPLACES],
		['draft', 'draft', 1, REPLACES],
		['draft', 'draft', 2, REPLACES],
		['published post', 'publish', 0, REPLACES],
		['published post', 'publish', 1, REPLACES],
		...[0, 1, 2].map((count): [string, string, number, string] => [
			'draft that was published there',
			'publish',
			count,
			'This was changed and published elsewhere. Reload to see that, or save again to replace it for its readers.',
		]),
	])(
		'replaces what was written elsewhere in a %s (%s) only by a press after another one has told that: %i autosaves',
		async (what, status, count, words) => {
			const { site, core, editor, told } = await open();
			if (what === 'published post') await editor.savePost({ status: 'publish' });
			writeElsewhere(site, { content: text('Theirs'), status });
			const write = (content: string) =>
				editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
			for (const content of ['Mi', 'Min'].slice(0, count)) {
				write(content);
				await editor.autosave();
			}
			write('Mine');
			const toldBefore = told();
			await editor.savePost();
			expect([...toldBefore, ...told()].join()).toContain(words);
			expect(told().join()).toContain('elsewhere');
			await editor.autosave();
			core.undo();
			core.redo();
			await editor.autosave();
			expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Theirs') });
			await editor.savePost();
			expect(site.find('posts', 101)).toMatchObject({
				status,
				content: { raw: paragraph('Mine') },
			});
		},
	);

	it.each(['before', 'after'])(
		'tells of it under no other post, and tells again what it replaces once its own is back: left %s the answer',
		async (when) => {
			const { site, editor, load, told } = await open();
			writeElsewhere(site, { title: { raw: 'Theirs' } });
			editor.editPost({ title: 'Mine' });
			const saving = editor.savePost();
			if (when === 'after') await saving;
			editor.leavePost({ type: 'post', id: 101 });
			editor.setupEditor((await load('postType', 'post', 102))!);
			await saving;
			expect(told()).toEqual(when === 'after' ? [] : [`error: Mine: Updating failed. ${REPLACES}`]);
			editor.setupEditor((await load('postType', 'post', 101))!);
			await editor.savePost();
			expect(told()).toEqual([`error: Updating failed. ${REPLACES}`]);
			expect(site.find('posts', 101)!.title).toMatchObject({ raw: 'Theirs' });
		},
	);

	it.each<[string, (parts: Awaited<ReturnType<typeof open>>) => unknown]>([
		['a tag', ({ site }) => writeElsewhere(site, { tags: [11] })],
		['a status', ({ site }) => writeElsewhere(site, { status: 'pending' })],
		[
			'the same correction',
			({ site, editor }) => {
				writeElsewhere(site, { content: text('Mine') });
				return editor.savePost();
			},
		],
		['an autosave of one’s own', ({ editor }) => editor.autosave()],
		[
			'a save of one’s own without an answer',
			async ({ site, editor }) => {
				loseAnswers(site, 'PUT /vt/v2/posts/101');
				const comeBack = site.refuse(/^GET .*posts.101/);
				await editor.savePost();
				comeBack();
				site.routes.shift();
			},
		],
		[
			'an autosave of one’s own without an answer',
			async ({ site, editor }) => {
				loseAnswers(site, 'POST /vt/v2/posts/101/autosaves');
				await editor.autosave();
				site.routes.shift();
			},
		],
		[
			'a site that keeps texts in its own way, and touches posts after each save',
			async ({ site, editor }) => {
				const change = (line: string, act: (data: EntityRecord) => EntityRecord) => {
					const index = site.routes.findIndex(([each]) => each.test(line));
					const [route, answer] = site.routes[index]!;
					site.routes[index] = [route, (call) => answer({ ...call, data: act(call.data) })];
				};
				const clean = (data: EntityRecord) =>
					'content' in data
						? { ...data, content: data.content.replace('<p>', '<p dir="ltr">') }
						: data;
				change('PUT /vt/v2/posts/101', clean);
				change('POST /vt/v2/posts/101/autosaves', clean);
				change('GET /vt/v2/posts/101', (data) => (writeElsewhere(site, {}), data));
				await editor.savePost();
				editor.editPost({ title: 'Noon' });
				await editor.autosave();
				editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Unheard' })]);
				loseAnswers(site, 'POST /vt/v2/posts/101/autosaves');
				await editor.autosave();
				site.routes.shift();
			},
		],
		[
			'a site that reads from a copy which is behind for a moment',
			({ site }) => {
				let behind: EntityRecord | undefined;
				const index = site.routes.findIndex(([each]) => each.test('PUT /vt/v2/posts/101'));
				const [route, answer] = site.routes[index]!;
				site.routes[index] = [
					route,
					(call) => {
						behind = structuredClone(site.find('posts', 101)!);
						return answer(call);
					},
				];
				const line = site.routes.findIndex(([each]) => each.test('GET /vt/v2/posts/101'));
				const [reading, read] = site.routes[line]!;
				site.routes[line] = [reading, (call) => behind ?? read(call)];
			},
		],
		[
			'a site that changes the tags of a text once it has answered',
			({ site }) => {
				const index = site.routes.findIndex(([each]) => each.test('PUT /vt/v2/posts/101'));
				const [route, answer] = site.routes[index]!;
				const change: typeof answer = async (call) => {
					const saved = { ...((await answer(call)) as EntityRecord) };
					const raw = saved.content.raw.replace('<p>', '<p class="checked">');
					writeElsewhere(site, { content: { raw, rendered: raw } });
					return saved;
				};
				site.routes[index] = [route, change];
			},
		],
	])('takes nothing for words from elsewhere that are none: %s', async (_what, happen) => {
		const parts = await open();
		const { site, editor, select, told } = parts;
		const write = (content: string) =>
			editor.resetEditorBlocks([createBlock('core/paragraph', { content })]);
		write('Mine');
		await happen(parts);
		expect(told().join()).not.toContain('elsewhere');
		for (const content of ['Mine again', 'Mine for good']) {
			write(content);
			await editor.savePost();
			expect(told()).toEqual(['success: Draft saved.']);
			expect(site.find('posts', 101)!.content).toMatchObject({
				raw: expect.stringContaining(content),
			});
		}
		expect(select.isEditedPostDirty()).toBe(false);
	});

	const look = ({ editor }: Awaited<ReturnType<typeof open>>): unknown => editor.refreshPost();

	it.each<[string, string, RegExp, typeof look]>([
		['asked for news', 'GET /vt/v2/posts/101', /_fields/, look],
		['read', 'GET /vt/v2/posts/101', /context=edit$/, look],
		[
			'given a tag',
			'PUT /vt/v2/posts/101',
			/^/,
			({ editor }) => (editor.editPost({ tags: [11] }), editor.savePost()),
		],
		[
			'asked for all posts',
			'GET /vt/v2/posts',
			/^/,
			({ registry }) => registry.resolveSelect(coreStore).getEntityRecords('postType', 'post'),
		],
	])('replaces no words that came while the site was %s', async (_how, line, question, ask) => {
		const parts = await open();
		const { site, editor } = parts;
		writeElsewhere(site, { content: text('Half a thought') });
		const [route, answer] = site.routes.find(([each]) => each.test(line))!;
		const write = () => {
			if (!question.test(site.log.at(-1)!)) return;
			writeElsewhere(site, { content: text('Theirs') });
			editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
		};
		site.routes.unshift([route, (call) => (write(), answer(call))]);
		await ask(parts);
		site.routes.shift();
		await editor.savePost();
		expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Theirs') });
	});

	/** Publishes the post during an upload. As this waits for the upload, an autosave goes first. */
	async function publishWithFile(editor: PrivateDispatch): Promise<void> {
		let arrive = () => {};
		editor.holdPost(new Promise<void>((resolve) => (arrive = resolve)), { isUpload: true });
		const publishing = editor.savePost({ status: 'publish' });
		await editor.autosave();
		arrive();
		await publishing;
	}

	it.each<[string, (editor: PrivateDispatch) => Promise<unknown>]>([
		['the one before', (editor) => Promise.all([editor.savePost(), editor.savePost()])],
		['an autosave', (editor) => Promise.all([editor.autosave(), editor.savePost()])],
		['an autosave during an upload', publishWithFile],
	])(
		'replaces what was written elsewhere by no press that was made before %s told of it',
		async (_which, press) => {
			const { site, editor } = await open();
			writeElsewhere(site, { content: text('Theirs') });
			editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
			await press(editor);
			expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Theirs') });
			await publishWithFile(editor);
			expect(site.find('posts', 101)!.content).toMatchObject({ raw: paragraph('Mine') });
		},
	);

	it.each([
		['a post', 'post', 101, 'posts'],
		[
			'a template, whose time of change the site keeps to itself',
			'vt_template',
			'plain//single',
			'templates',
		],
	])(
		'replaces what was written elsewhere by the panel for several records only once that was told: in %s',
		async (_what, type, id, route) => {
			const { site, editor, told } = await open(id, type);
			const stored = () => site.find(route, id)!;
			stored().content = text('Theirs');
			if (stored().modified) stored().modified = AHEAD;
			editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
			const dirtyEntityRecords = [{ kind: 'postType', name: type, key: id }];
			editor.saveDirtyEntities({ dirtyEntityRecords });
			await expect.poll(told).toEqual([`error: Saving failed. ${REPLACES}`]);
			expect(stored().content).toMatchObject({ raw: paragraph('Theirs') });
			editor.saveDirtyEntities({ dirtyEntityRecords });
			await expect.poll(told).toEqual(['success: Site updated.']);
			expect(stored().content).toMatchObject({ raw: paragraph('Mine') });
		},
	);

	it.each<[string, (registry: Registry, post: EntityRecord) => Promise<unknown>]>([
		['"Rename"', (registry, post) => rename(registry, post, 'Mine')],
		[
			'"Restore"',
			async (registry, post) => {
				if (post.status !== 'trash') await trash(registry, [post]);
				await restore(registry, [post]);
			},
		],
	])('replaces what was written elsewhere by %s only once that was told', async (_which, press) => {
		const { site, registry, editor, select, told } = await open();
		editor.resetEditorBlocks([createBlock('core/paragraph', { content: 'Mine' })]);
		editor.editPost({ title: 'Mine' });
		const theirs = { title: { raw: 'Theirs' }, content: text('Theirs') };
		writeElsewhere(site, theirs);
		await press(registry, select.getCurrentPost());
		expect(told().at(-1)).toBe(`error: ${REPLACES}`);
		expect(site.find('posts', 101)).toMatchObject(theirs);
		await press(registry, select.getCurrentPost());
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft', title: { raw: 'Mine' } });
	});

	it('asks for little before it saves, and for nothing where it can replace nothing', async () => {
		const { site, editor } = await open();
		const listen = async (act: () => Promise<void>) => {
			editor.resetEditorBlocks([
				createBlock('core/paragraph', { content: String(site.log.length) }),
			]);
			site.log.length = 0;
			await act();
			return site.log.filter((line) => line.includes('posts/101'));
		};
		const question = expect.stringMatching(/^GET .*_fields=id%2Cstatus%2Cmodified/);
		const [press, autosave] = [() => editor.savePost(), () => editor.autosave()];
		await press();
		expect(await listen(press)).toEqual([question, 'PUT /vt/v2/posts/101']);
		expect(await listen(autosave)).toEqual([question, 'POST /vt/v2/posts/101/autosaves']);
		await editor.savePost({ status: 'publish' });
		expect(await listen(press)).toEqual([question, 'PUT /vt/v2/posts/101']);
		await listen(autosave);
		expect(await listen(autosave)).toEqual(['POST /vt/v2/posts/101/autosaves']);
		await press();
		site.log.length = 0;
		await editor.refreshPost();
		expect(site.log).toEqual([question]);
		editor.holdPost(new Promise(() => {}), { isUpload: true });
		await editor.refreshPost();
		expect(site.log).toHaveLength(1);
	});

	it('keeps all texts of a draft beside it where that is another’s, or was published elsewhere', async () => {
		for (const change of [{ author: 2 }, { status: 'publish', content: text('Theirs') }]) {
			const { site, editor, select } = await open();
			Object.assign(site.find('posts', 101)!, change);
			editor.editPost({ excerpt: 'Mine' });
			await editor.autosave();
			const stored = site.find('posts', 101)!;
			expect(stored).toMatchObject({ ...change, excerpt: { raw: '' } });
			const read = select.getAutosaveAttribute;
			expect([read('title'), read('content'), read('excerpt')]).toEqual([
				(stored.title as { raw: string }).raw,
				(stored.content as { raw: string }).raw,
				'Mine',
			]);
		}
	});

	it('takes a word back that an autosave without an answer has brought into a draft', async () => {
		const { site, core, editor, select } = await open();
		loseAnswers(site, 'POST /vt/v2/posts/101/autosaves');
		editor.editPost({ title: 'Half a' });
		await editor.autosave();
		site.routes.shift();
		core.undo();
		expect(select.isEditedPostDirty()).toBe(true);
		await editor.autosave();
		expect(site.find('posts', 101)?.title).toMatchObject({ raw: 'A morning by the sea' });
		expect(select.isEditedPostDirty()).toBe(false);
	});

	it('shows in a preview what stands on the page, and takes the post from no reader', async () => {
		const { site, core, editor, select } = await open(102);
		await expect.poll(() => select.isEditedPostAutosaveable()).toBe(true);
		editor.editPost({ title: 'Rye' });
		await editor.__unstableSaveForPreview();
		core.undo();
		editor.editPost({ excerpt: 'Soon', status: 'draft' });
		await editor.__unstableSaveForPreview();
		expect(select.getAutosaveAttribute('title')).toBe('How we bake our bread');
		expect(select.getAutosaveAttribute('excerpt')).toBe('Soon');
		expect(site.find('posts', 102)?.status).toBe('publish');
	});

	it('publishes no draft for a look at it, though "Publish" was chosen', async () => {
		const { site, editor, select } = await open();
		await expect.poll(() => select.isEditedPostAutosaveable()).toBe(true);
		editor.editPost({ title: 'Half a', status: 'publish' });
		await editor.__unstableSaveForPreview();
		expect(site.find('posts', 101)).toMatchObject({ status: 'draft' });
	});

	it('keeps a copy of a new post in the tab, and autosaves no template', async () => {
		const items = new Map<string, string>();
		vi.stubGlobal('sessionStorage', {
			setItem: (key: string, value: string) => items.set(key, value),
			getItem: (key: string) => items.get(key) ?? null,
			removeItem: (key: string) => items.delete(key),
		});
		const { editor } = await open(110);
		editor.editPost({ title: 'New' });
		await editor.autosave({ local: true });
		await (await open('plain//single', 'vt_template')).editor.autosave({ local: true });
		expect([...items.keys()]).toEqual(['vt-autosave-block-editor-post-auto-draft']);
		expect(localAutosaveGet(7, true)).toBe('{"post_title":"New","content":"","excerpt":""}');
		localAutosaveClear(7, true);
		expect(items.size).toBe(0);
	});

	it('trashes a post, or tells why not', async () => {
		const { site, editor, select, told } = await open();
		const allow = site.refuse(/^DELETE/, { code: 'unknown_error', message: 'Hm' });
		await editor.trashPost();
		expect([told(), select.isDeletingPost()]).toEqual([['error: Trashing failed'], false]);

		allow();
		const trashing = editor.trashPost();
		expect(select.isDeletingPost()).toBe(true);
		await trashing;
		expect([told(), select.isDeletingPost()]).toEqual([['success: Post trashed.'], false]);
		expect(site.find('posts', 101)?.status).toBe('trash');
	});

	it.each<[string, (registry: Registry, editor: PrivateDispatch) => Promise<unknown>, string]>([
		['the editor', (_registry, editor) => editor.trashPost(), 'Post trashed.'],
		[
			'its menu',
			(registry) => trash(registry, [{ type: 'post', id: 101, title: 'Noon' }]),
			'"Noon" moved to trash.',
		],
	])('leaves a post in the trash where %s gets no answer', async (_by, act, success) => {
		const { site, registry, editor, select, told } = await open();
		loseAnswers(site, 'DELETE /vt/v2/posts/101');
		let arrive = () => {};
		editor.holdPost(new Promise<void>((resolve) => (arrive = resolve)), { isUpload: true });
		const publishing = editor.savePost({ status: 'publish' });
		await act(registry, editor);
		arrive();
		await publishing;
		expect(site.find('posts', 101)?.status).toBe('trash');
		expect(told()).toEqual([`success: ${success}`]);
		expect(select.getCurrentPost().status).toBe('trash');
	});

	it.each([
		['a status that was not saved', 101, { status: 'publish' }],
		['nothing written', 110, {}],
		['nothing saved', 110, { title: 'New' }],
	])('leaves a post with %s in the trash, and says so', async (_case, id, edits) => {
		const { site, editor, select, told } = await open(id);
		editor.editPost(edits);
		await editor.trashPost();
		expect(site.find('posts', id)?.status).toBe('trash');
		expect(select.getEditedPostAttribute('status')).toBe('trash');
		expect(told()).toEqual(['success: Post trashed.']);
	});

	it.each([
		['savePost', 'draft', 'success: Draft saved.'],
		['trashPost', 'trash', 'success: Post trashed.'],
	] as const)('%s stays with its post when another is opened', async (action, status, notice) => {
		const { site, editor, load, told } = await open();
		await load('postType', 'post', 102);
		const working = editor[action]();
		editor.setEditedPost('post', 102);
		editor.editPost({ title: 'Not yet' });
		await working;
		expect([site.find('posts', 101)?.status, told()]).toEqual([status, [notice]]);
		expect(site.log.filter((line) => /^(PUT|DELETE).*102/.test(line))).toEqual([]);
	});

	it('saves several records with what is on its way into them', async () => {
		const { site, editor, told } = await open();
		const work = Promise.resolve().then(() => editor.editPost({ tags: [7] }));
		editor.holdPost(work);
		editor.editPost({ title: 'Noon' });
		editor.saveDirtyEntities({
			dirtyEntityRecords: [{ kind: 'postType', name: 'post', key: 101 }],
		});
		await expect.poll(told).toEqual(['success: Site updated.']);
		expect(site.find('posts', 101)).toMatchObject({ title: { raw: 'Noon' }, tags: [7] });
	});

	it('saves several records but those skipped, and publishes a menu', async () => {
		const { site, registry, editor, core, load, told } = await open();
		const menu = ['postType', 'vt_navigation', 301] as const;
		await Promise.all([load(...menu), load('root', 'site', undefined)]);
		core.editEntityRecord(...menu, { title: 'Top' });
		core.editEntityRecord('root', 'site', undefined, { title: 'Quay', page_on_front: 105 });
		const skipped = { kind: 'root', name: 'site', property: 'page_on_front' };
		const dirtyEntityRecords = [
			{ kind: 'postType', name: 'vt_navigation', key: 301 },
			{ ...skipped, property: 'title' },
			skipped,
		];
		const close = vi.fn();
		editor.saveDirtyEntities({ dirtyEntityRecords, entitiesToSkip: [skipped], close });
		expect(close).toHaveBeenCalledWith(dirtyEntityRecords.slice(0, 2));
		await expect.poll(told).toEqual(['success: Site updated.']);
		expect(site.settings).toMatchObject({ title: 'Quay', page_on_front: 0 });
		expect(site.find('navigation', 301)).toMatchObject({
			status: 'publish',
			title: { raw: 'Top' },
		});
		core.undo();
		core.undo();
		expect(registry.select(coreStore).hasUndo()).toBe(false);

		const allow = site.refuse(/^POST/);
		editor.saveDirtyEntities({ dirtyEntityRecords: [skipped] });
		await expect.poll(told).toEqual(['error: Saving failed.']);
		allow();
		editor.saveDirtyEntities({ dirtyEntityRecords: [skipped] });
		await expect.poll(told).toEqual(['success: Site updated.']);
	});
});

describe('templates', () => {
	it('points the post at a new template only when the site has taken that', async () => {
		const { site, editor, select, told, press } = await open();
		const allow = site.refuse(/^POST/);
		expect(await editor.createTemplate({ slug: 'wide' })).toBeUndefined();
		expect([told(), select.isEditedPostDirty()]).toEqual([['error: You may not do that.'], false]);

		allow();
		expect(await editor.createTemplate({ slug: 'wide' })).toMatchObject({ id: 'plain//wide' });
		expect(select.getEditedPostAttribute('template')).toBe('wide');
		editor.setRenderingMode('all');
		expect(select.getRenderingMode()).toBe('all');
		press();
		expect(select.getRenderingMode()).toBe('post-only');
	});

	it("goes back to the theme's file, says whether it did, and can be undone", async () => {
		const { site, editor, select, core, load, told, press } = await open(SINGLE[2], SINGLE[1]);
		expect(await editor.revertTemplate((await load(...SINGLE))!)).toBe(false);
		const content = paragraph('Mine');
		const custom = await core.saveEntityRecord('postType', SINGLE[1], { id: SINGLE[2], content });
		const allow = site.refuse(/source=theme/, { code: 'unknown_error' });
		expect(await editor.revertTemplate(custom)).toBe(false);
		expect(select.isEditedPostDirty()).toBe(false);

		allow();
		expect(await editor.revertTemplate(custom)).toBe(true);
		expect(told()).toEqual([
			'error: This template is not revertable.',
			'error: Template revert failed. Please reload.',
			'success: Template reset.',
		]);
		expect(select.getEditedPostContent()).toContain('The Harbour Journal');
		expect(select.getEditedPostAttribute('source')).toBe('theme');
		press();
		expect(select.getEditedPostContent()).toBe(content);
	});

	it.each<[string[], (string | undefined)[], string]>([
		[['page'], [], 'success: "Q&A" deleted.'],
		[['single'], [], 'success: "(no title)" deleted.'],
		[['page', 'index'], [], 'success: Items deleted.'],
		[['page'], [undefined], 'error: An error occurred while deleting the item.'],
		[['page', 'index'], [undefined], 'error: An error occurred while deleting the items.'],
		[
			['page', 'index', 'single'],
			['A', 'A'],
			'error: An error occurred while deleting the items: A',
		],
		[['page', 'index'], ['A', 'B'], 'error: Some errors occurred while deleting the items: A,B'],
	])('removes %j where the first are refused with %j', async (slugs, messages, notice) => {
		const { site, editor, told } = await open();
		messages.forEach((message, index) =>
			site.refuse(new RegExp(`^DELETE .*/${slugs[index]}`), { code: 'no', message }),
		);
		const title = { rendered: slugs[0] === 'page' ? 'Q&amp;A' : '' };
		const count = site.collections.templates!.length;
		await editor.removeTemplates(
			slugs.map((slug) => ({ type: SINGLE[1], id: `plain//${slug}`, title })),
		);
		expect(told()).toEqual([notice]);
		expect(site.collections.templates).toHaveLength(count - slugs.length + messages.length);
	});

	it('describes templates and types by what the site says of their kinds', async () => {
		const { editor, select } = await open();
		editor.updateEditorSettings({
			defaultTemplateTypes: [{ slug: 'home', title: 'Blog Home', description: 'Latest posts' }],
			defaultTemplatePartAreas: [
				{ area: 'footer', icon: 'footer' },
				{ area: 'uncategorized', icon: 'other' },
			],
		});
		const info = select.__experimentalGetTemplateInfo;
		expect(info({ slug: 'home', title: { rendered: 'home' } })).toEqual({
			title: 'Blog Home',
			description: 'Latest posts',
			icon: layout,
		});
		expect(info({ slug: 'end', title: 'End', area: 'footer' })).toEqual({
			title: 'End',
			icon: footer,
		});
		expect(select.getPostIcon('vt_template_part', { area: 'uncategorized' })).toBe(symbolFilled);
		expect([select.getPostIcon('post'), select.getPostIcon('recipe')]).toEqual([verse, page]);
	});

	it('finds the parts that blocks show, at any depth', () => {
		const block = (name: string, slug?: string, innerBlocks: EntityRecord[] = []) =>
			({
				...createBlock('core/paragraph'),
				name,
				attributes: { theme: 't', slug },
				innerBlocks,
			}) as never;
		const part = (slug: string) => block('core/template-part', slug);
		const blocks = [block('core/group', 'a', [part('b'), part('gone')]), part('a')];
		const parts = [{ id: 't//a' }, { id: 't//b' }];
		const found = getFilteredTemplatePartBlocks(blocks, parts);
		expect(found.map(({ templatePart }) => templatePart.id)).toEqual(['t//b', 't//a']);
		expect(getFilteredTemplatePartBlocks(blocks, parts)).toBe(found);
	});
});

describe('panels', () => {
	it('shows the inserter or the list view, and neither without distractions', async () => {
		const { editor, select } = await open();
		const opened = () => [select.isInserterOpened(), select.isListViewOpened()];
		editor.setIsListViewOpened(true);
		editor.setIsInserterOpened({ insertionIndex: 2 });
		editor.setIsListViewOpened(false);
		expect([opened(), select.getInsertionPoint()]).toEqual([[true, false], { insertionIndex: 2 }]);
		editor.setIsListViewOpened(true);
		expect([opened(), select.getInsertionPoint()]).toEqual([[false, true], {}]);
		editor.toggleDistractionFree();
		expect(opened()).toEqual([false, false]);
	});

	it.each([
		['a browser', store, true],
		['a phone', phoneStore, false],
	] as const)('keeps the state of panels and locks in %s: %j', (_name, edition, isKept) => {
		const registry = createRegistry([preferencesStore, edition]);
		const editor = registry.dispatch(phoneStore);
		editor.removeEditorPanel('tags');
		editor.lockPostAutosaving('upload');
		editor.togglePublishSidebar();
		editor.setDeviceType('Tablet');
		const select = registry.select(phoneStore);
		expect([
			select.isEditorPanelRemoved('tags'),
			!select.isEditorPanelEnabled('tags'),
			select.isPostAutosavingLocked(),
			select.isPublishSidebarOpened(),
			select.getDeviceType() === 'Tablet',
		]).toEqual(Array(5).fill(isKept));
		expect(select.isDeletingPost()).toBe(false);
	});
});
