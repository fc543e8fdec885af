import { store as coreStore } from '@veltrane/core-data';
import { type PrivateDispatch, store as editorStore } from '@veltrane/editor/browser';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import { unlock } from './panels';
import { addPost, button, control, delay, notices, open, press, site, told } from './scene';

it('keeps password and date of a draft whose status is chosen with the arrow keys', async () => {
	const secret = { password: 'hunter2', date: '2999-02-03T09:00:00' };
	await open(addPost(140, secret));
	await press(button('Change post status: Draft'));
	await press(page.getByRole('radio', { name: 'Draft' }), '{ArrowDown}{ArrowDown}');
	await expect.element(page.getByRole('checkbox', { name: /Password/ })).not.toBeInTheDocument();
	await userEvent.keyboard('{ArrowDown}{ArrowDown}');
	await expect.element(page.getByRole('radio', { name: 'Published' })).toBeChecked();
	await userEvent.keyboard('{Escape}');
	await press(button('Schedule'));
	await press(button('Schedule').last());
	await expect.poll(() => site.find('posts', 140)).toMatchObject({ status: 'publish', ...secret });
});

it('publishes with the tag that was typed last and the pictures on their way', async () => {
	const picture =
		'<!-- vt:image -->\n<figure class="vt-block-image"><img src="data:image/svg+xml,<svg/>" alt=""/></figure>\n<!-- /vt:image -->';
	await open(addPost(141, { content: text(picture) }));
	const answer = [delay(/^POST \/vt\/v2\/(categories|tags)$/), delay(/^POST \/vt\/v2\/media$/)];
	await press(button('Publish'));
	await press(button('Upload'));
	await press(button('Suggestion: Add tags'));
	await control('combobox', 'Add New Tag').last().click();
	await userEvent.keyboard('whales');
	await button('Publish').last().click();
	await expect.element(button('Publishing…').last()).toBeVisible();
	expect(site.log.filter((line) => /^PUT.*141/.test(line))).toEqual([]);
	answer.forEach((release) => release());
	await told('Post published.');
	const { id } = site.collections.tags!.find(({ name }) => name === 'whales')!;
	expect(site.find('posts', 141)).toMatchObject({
		status: 'publish',
		tags: [id],
		content: { raw: expect.stringContaining(`"id":${site.collections.media![0]!.id}`) },
	});

	// Sites without https have no `navigator.clipboard`. Without selected words, Safari copies only if a page claims it.
	vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
	const run = document.execCommand.bind(document);
	vi.spyOn(document, 'execCommand').mockImplementation((command) => {
		const ask = new Event(`before${command}`, { bubbles: true, cancelable: true });
		return !document.body.dispatchEvent(ask) && run(command);
	});
	onTestFinished(() => void vi.restoreAllMocks());
	await press(button('Copy'));
	await expect.element(button('Copied!')).toBeVisible();
});

it.each<[string, (editor: PrivateDispatch) => unknown]>([
	['was left', (editor) => editor.leavePost({ type: 'post', id: 158 })],
	['is followed by another one', (editor) => editor.setEditedPost('post', 159)],
])('saves a post that %s with the tag that the site was still creating', async (_how, go) => {
	const { registry } = await open(addPost(158));
	const release = delay(/^POST \/vt\/v2\/(categories|tags)$/);
	await press(control('combobox', 'Add New Tag'), 'otters,');
	await userEvent.keyboard('{Control>}s{/Control}');
	go(unlock<PrivateDispatch>(registry.dispatch(editorStore)));
	release();
	await expect.poll(() => site.find('posts', 158)!.tags).toHaveLength(1);
	expect(registry.select(editorStore).hasEditorUndo()).toBe(false);
});

it('puts into the library what is a picture, and no page that only its reader may see', async () => {
	const addresses = ['/package.json', 'data:image/svg+xml,<svg/>'];
	const pictures = addresses.map(
		(url) =>
			`<!-- vt:image -->\n<figure class="vt-block-image"><img src="${url}" alt=""/></figure>\n<!-- /vt:image -->`,
	);
	const { blocks } = await open(addPost(146, { content: text(pictures.join('\n\n')) }));
	const shown = () => blocks.getBlocks().map(({ attributes }) => attributes.url);
	await press(button('Publish'));
	await press(button('Upload'));
	await expect.poll(() => shown()[1]).not.toBe(addresses[1]);
	await expect.element(button('Upload')).toBeVisible();
	expect(shown()[0]).toBe(addresses[0]);
});

it('saves by keys what somebody goes back to while the save before has yet to leave', async () => {
	const { registry } = await open(addPost(142));
	const { isSavingPost, isEditedPostDirty } = registry.select(editorStore);
	const { editPost } = registry.dispatch(editorStore);
	const save = async () => {
		document.querySelector<HTMLElement>('.is-root-container [contenteditable]')!.focus();
		await userEvent.keyboard('{Control>}s{/Control}');
	};
	// The site's answer to a request for a list of posts is delayed. Saves wait for this answer, so both
	// saves below are requested before the first one is sent.
	const answer = delay(/^GET \/vt\/v2\/([\w-]+)$/);
	const reading = registry
		.resolveSelect(coreStore)
		.getEntityRecords('postType', 'post', { page: 2 });
	await expect.poll(() => site.log.at(-1)).toContain('page=2');
	editPost({ status: 'publish' });
	await save();
	editPost({ status: 'draft' });
	await save();
	answer();
	await reading;
	await expect.poll(() => isSavingPost() || isEditedPostDirty()).toBe(false);
	expect(site.find('posts', 142)).toMatchObject({ status: 'draft' });
});

it('leaves the caret to somebody who writes on while the post is published, and the last word to the page', async () => {
	const content = text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->');
	await open(addPost(145, { content }));
	const answer = delay(/^P(?:OS|U)T \/vt\/v2\/([\w-]+)\/(.+)$/);
	await press(button('Publish'));
	await press(button('Publish').last());
	const field = document.querySelector<HTMLElement>('.is-root-container [contenteditable]')!;
	field.focus();
	await userEvent.keyboard('{End}, sla');
	answer();
	await told('Post published.');
	await userEvent.keyboard('ck');
	await expect.poll(() => field.textContent).toBe('Ebb, slack');
	await expect.element(button('Close panel')).not.toBeInTheDocument();
	await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'false');
	await button('Save').click();
	await userEvent.keyboard('!');
	await expect.poll(() => field.textContent).toBe('Ebb, slack!');
});

it('leaves who reads the post to whoever chose it, however often undo is pressed', async () => {
	const { registry } = await open(addPost(147, { password: '' }));
	const { editPost } = registry.dispatch(editorStore);
	editPost({ title: 'Ebb' });
	await press(button('Publish'));
	await press(button('Visibility: Public'));
	await press(page.getByRole('radio', { name: 'Password protected' }), ' ');
	const password = page.getByLabelText('Create password');
	await press(password, 'x{Control>}z{/Control}');
	expect(registry.select(editorStore).getEditedPostAttribute('title')).toBe('Ebb');
	await press(password, '{Control>}a{/Control}hunter2');
	await press(button('Undo'));
	await expect.element(button('Undo')).toHaveAttribute('aria-disabled', 'true');
	await press(button('Publish').last());
	await told('Post published.');
	const saved = { status: 'publish', password: 'hunter2', title: { raw: 'Tides' } };
	expect(site.find('posts', 147)).toMatchObject(saved);
});

it('publishes no post whose password is yet to be typed, and keeps that choice', async () => {
	await open(addPost(155, { password: '' }));
	await page.viewport(1280, 400);
	await press(button(/^Change post status/));
	await press(control('checkbox', 'Password protected'), ' ');
	await expect
		.element(page.getByLabelText('Password', { exact: true }))
		.toBeInViewport({ ratio: 0.9 });
	await userEvent.keyboard('{Escape}');
	await press(button('Publish'));
	await press(button('Publish').last());
	await told('Publishing failed. Use a secure password');
	expect(site.find('posts', 155)?.status).toBe('draft');
	await press(button('Visibility: Password protected'));
	await press(page.getByLabelText('Create password'), 'hunter2');
	await press(button('Publish').last());
	await told('Post published.');
	expect(site.find('posts', 155)).toMatchObject({ status: 'publish', password: 'hunter2' });
});

it.each([
	['stored', 150, 'publish', 'Published'],
	['typed', 151, 'draft', 'Draft'],
])(
	'keeps the %s password of a post that was nearly made private',
	async (kind, id, status, label) => {
		const secret = { status, password: 'hunter2' };
		const { registry } = await open(addPost(id, kind === 'stored' ? secret : { status }));
		registry.dispatch(editorStore).editPost({ password: secret.password });
		for (const status of ['Private', label]) {
			await press(button(/^Change post status/));
			await press(page.getByRole('radio', { name: status }), ' ');
			await userEvent.keyboard('{Escape}');
			await expect.element(button(`Change post status: ${status}`)).toBeVisible();
		}
		await registry.dispatch(editorStore).savePost();
		expect(site.find('posts', id)).toMatchObject(secret);
	},
);

it('opens the publish panel of a published post that was edited, until that is edited again', async () => {
	const { registry } = await open(addPost(148, { status: 'publish' }));
	const { editPost } = registry.dispatch(editorStore);
	editPost({ title: 'Ebb' });
	await press(button('Open publish panel'));
	await expect.element(button('Close panel')).toBeVisible();
	await press(button('Save'));
	await told('Post updated.');
	await expect.element(button('Close panel')).toBeVisible();
	editPost({ title: 'Flood' });
	await expect.element(button('Close panel')).not.toBeInTheDocument();
});

it('saves a draft by itself, and has the browser ask before what is unsaved goes', async () => {
	const { registry } = await open(addPost(149), 'post', { settings: { autosaveInterval: 1 } });
	const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
	expect(asks()).toBe(false);
	registry.dispatch(editorStore).editPost({ title: 'Ebb' });
	expect(asks()).toBe(true);
	await expect.poll(() => site.find('posts', 149)?.title).toMatchObject({ raw: 'Ebb' });
	await expect.poll(asks).toBe(false);
});

it.each([
	['a scheduled post a draft', 156, { status: 'future', date: '2999-02-03T09:00:00' }, 'Draft'],
	['a draft one that waits for review', 157, { status: 'draft' }, 'Pending'],
])('makes %s without asking whether it is ready to publish', async (_what, id, post, label) => {
	await open(addPost(id, post));
	await press(button(/^Change post status/));
	await press(page.getByRole('radio', { name: label }), ' ');
	await userEvent.keyboard('{Escape}');
	expect(button('Save draft').query()).toBeNull();
	await press(button('Save'));
	await expect.poll(() => site.find('posts', id)?.status).toBe(label.toLowerCase());
});

it('says what a schedule of a published post lacks, also to whoever presses "Save"', async () => {
	await open(addPost(152, { status: 'publish' }));
	await press(button(/^Change post status/));
	await press(page.getByRole('radio', { name: 'Scheduled' }), ' ');
	await userEvent.keyboard('{Escape}');
	await press(button('Save'));
	await expect.poll(notices).toEqual(['Scheduling failed. Choose a date in the future.']);
	expect(site.find('posts', 152)?.status).toBe('publish');
});

it('goes on with a press of "Publish" once a pattern is saved, where the post itself has no changes', async () => {
	const { registry } = await open(addPost(158));
	const pattern = ['postType', 'vt_block', 201] as const;
	await registry.resolveSelect(coreStore).getEntityRecord(...pattern);
	registry.dispatch(coreStore).editEntityRecord(...pattern, { title: 'Hours' });
	await press(button('Publish'));
	await press(button('Save'));
	await told('Site updated.');
	await press(button('Publish').last());
	await expect.poll(() => site.find('posts', 158)?.status).toBe('publish');
});

it('schedules a post for the day that is clicked in the month that was typed', async () => {
	const { registry } = await open(addPost(163, { date: '2024-05-04T09:00:00' }));
	await press(button('Publish'));
	await press(button(/^Publish: /));
	await press(page.getByRole('spinbutton', { name: /^year/ }), '2999');
	await button(/May 15, 2999/).click();
	expect(registry.select(editorStore).getEditedPostAttribute('date')).toBe('2999-05-15T09:00:00');
});
