// Tests of what the page says and shows while the site is slow. Nothing may be called done before it is.
import { store as editorStore } from '@veltrane/editor/browser';
import type { MediaId } from '@veltrane/host';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { text } from '../host/site/rest/records';
import { keepFile } from '../native/files';
import type { Route } from '../host/site/rest/site';
import {
	addPost,
	button,
	control,
	delay,
	notices,
	open,
	press,
	publish,
	site,
	told,
} from './scene';

const content = text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->');
const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

function refuseFiles(): void {
	const refusing: Route = [
		/^POST \/vt\/v2\/media$/,
		() => Promise.reject({ message: 'The disk is full.' }),
	];
	site.routes.unshift(refusing);
	onTestFinished(() => void site.routes.splice(site.routes.indexOf(refusing), 1));
}

/** Pastes a picture after the post's text. The site answers the upload when the returned function is called. */
async function pasteLate(keysBefore = '{End}!{Enter}'): Promise<() => void> {
	const deliver = delay(/^POST \/vt\/v2\/media$/);
	onTestFinished(deliver);
	document.querySelector<HTMLElement>('.is-root-container [contenteditable]')!.focus();
	if (keysBefore) await userEvent.keyboard(keysBefore);
	const clipboardData = new DataTransfer();
	clipboardData.items.add(new File(['x'], 'shot.png', { type: 'image/png' }));
	const paste = { clipboardData, bubbles: true, cancelable: true };
	document.activeElement!.dispatchEvent(new ClipboardEvent('paste', paste));
	await expect.poll(() => site.log.at(-1)).toBe('POST /vt/v2/media');
	return deliver;
}

it('has the browser ask before a pasted picture goes that is still on its way', async () => {
	await open(addPost(801, { content }));
	const deliver = await pasteLate();
	await userEvent.keyboard('{Control>}s{/Control}');
	await told('Draft saved.');
	await expect.element(page.getByText('Adding to the post…')).toBeVisible();
	expect(asks()).toBe(true);
	deliver();
	await expect.element(page.getByText('Adding to the post…')).not.toBeInTheDocument();
	expect(asks()).toBe(true);
	await press(button('Save draft'));
	await expect.poll(asks).toBe(false);
	expect(site.find('posts', 801)?.content).toMatchObject({ raw: expect.stringContaining('<img') });
});

it('publishes with the picture that is on its way, unless that is taken back before', async () => {
	await open(addPost(804, { content }));
	const deliver = await pasteLate();
	const stored = () => site.find('posts', 804);
	const publish = async () => {
		await press(button('Publish'));
		await press(button('Publish').last());
		await expect.element(button('Publishing…').last()).toBeVisible();
	};
	await publish();
	await press(button('Cancel'));
	await expect.element(button('Publish')).toHaveAttribute('aria-disabled', 'false');
	await publish();
	expect(stored()?.status).toBe('draft');
	deliver();
	await told('Post published.');
	expect(stored()).toMatchObject({
		status: 'publish',
		content: { raw: expect.stringContaining('<img') },
	});
	expect(site.log.filter((line) => /^PUT.*804/.test(line))).toHaveLength(1);
});

it('lets go of a save by keys that would publish, for as long as it waits for a picture', async () => {
	const { registry } = await open(addPost(810, { content }));
	const deliver = await pasteLate();
	registry.dispatch(editorStore).editPost({ status: 'publish' });
	await userEvent.keyboard('{Control>}s{/Control}');
	await press(button('Cancel publishing'));
	await expect.element(button('Cancel publishing')).not.toBeInTheDocument();
	deliver();
	await expect.poll(() => registry.select(editorStore).isSavingPost()).toBe(false);
	expect(site.find('posts', 810)?.status).toBe('draft');
});

it('calls no post empty that has a picture on its way', async () => {
	await open(addPost(808, { title: text('') }));
	await press(page.getByRole('textbox', { name: /^Post title/ }));
	await pasteLate('');
	await userEvent.keyboard('{Control>}s{/Control}');
	expect(notices()).toEqual([]);
});

it('publishes no post without the picture that the site refuses while the press waits for it', async () => {
	await open(addPost(807, { content }));
	refuseFiles();
	const deliver = await pasteLate();
	await press(button('Publish'));
	await press(button('Publish').last());
	deliver();
	await told('Publishing failed.');
	await told('Error while uploading file shot.png to the media library. The disk is full.');
	expect(site.find('posts', 807)?.status).toBe('draft');
});

it.each([
	['publishes a post with the files that a host sends', 812, 'resume', 'Post published.'],
	[
		'publishes no post of whose files a host fails to send one, and says so',
		813,
		'fail',
		'Publishing failed. A file is not on your site yet.',
	],
] as const)('%s', async (_what, id, goOn, notice) => {
	await open(addPost(id, { content }));
	const { uploads } = window.host!;
	const start = uploads.start.bind(uploads);
	const begun: MediaId[] = [];
	// The host's uploads are stopped as soon as each begins. On a slow machine, an upload would otherwise
	// have ended before the test stops it.
	const starting = vi.spyOn(uploads, 'start').mockImplementation((...file) => {
		const picked = start(...file);
		uploads.stop();
		begun.push(picked.id);
		return picked;
	});
	onTestFinished(() => starting.mockRestore());
	await button('Add block').first().click();
	for (const [index, name] of ['Image', 'Video'].entries()) {
		await control('tabpanel', 'Blocks').getByRole('button', { name, exact: true }).click();
		await page.getByText('Choose from device').click();
		const photo = () => document.querySelector('dialog .media-grid button');
		await expect.poll(photo).not.toBeNull();
		await userEvent.click(photo()!);
		await expect.poll(() => begun).toHaveLength(index + 1);
	}
	// The post is published by mouse, as a block that has just been inserted may still take the focus.
	await publish(() => {});
	await expect.element(button('Publishing…').last()).toBeVisible();
	uploads[goOn](begun.at(-1)!);
	await told(notice);
	const { raw } = site.find('posts', id)!.content as { raw: string };
	expect(raw).not.toContain('file:');
});

it('sends the picture of an old draft once that is clicked', async () => {
	const url = keepFile(new File(['x'], 'gull.png', { type: 'image/png' }));
	const picture = `<!-- vt:image {"id":9001} -->\n<figure class="vt-block-image"><img src="${url}" alt="" class="vt-image-9001"/></figure>\n<!-- /vt:image -->`;
	await open(addPost(814, { content: text(picture) }));
	const sign = page.getByText(/^Not on your site yet/);
	await expect.element(sign).toBeVisible();
	const click = () => (sign.query() as HTMLElement | null)?.click();
	// The first click only selects the block.
	await expect.poll(() => (click(), page.getByText('Adding to the post…').query())).not.toBeNull();
	await expect.element(page.getByText('Adding to the post…')).not.toBeInTheDocument();
	await press(button('Save draft'));
	await told('Draft saved.');
	const { raw } = site.find('posts', 814)!.content as { raw: string };
	expect(raw).toContain('gull.png');
	expect(raw).not.toContain('file:');
});

it('publishes a post whose pictures stay on another site', async () => {
	const picture =
		'<!-- vt:image -->\n<figure class="vt-block-image"><img src="data:image/svg+xml,<svg/>" alt=""/></figure>\n<!-- /vt:image -->';
	await open(addPost(809, { content: text(picture) }));
	refuseFiles();
	const answer = delay(/^POST \/vt\/v2\/media$/);
	await press(button('Publish'));
	await press(button('Upload'));
	await press(button('Publish').last());
	await expect.element(button('Publishing…').last()).toBeVisible();
	answer();
	await told('Post published.');
});

it('shows that a post is being published from the press on, also while it saves itself', async () => {
	const { registry } = await open(addPost(802, { content }));
	const { autosave, editPost } = registry.dispatch(editorStore);
	const answer = delay(/^POST \/vt\/v2\/([\w-]+)\/(\d+)\/autosaves$/);
	onTestFinished(answer);
	editPost({ title: 'Ebb' });
	void autosave();
	await expect.poll(() => site.log.at(-1)).toContain('/autosaves');
	await press(button('Publish'));
	await press(button('Publish').last());
	await expect.element(button('Publishing…').last()).toBeVisible();
});

it('says that nobody knows whether a post is out, until the site tells', async () => {
	await open(addPost(811, { content }), 'post', { settings: { autosaveInterval: 1 } });
	const [route, update] = site.routes.find(([each]) => each.test('PUT /vt/v2/posts/811'))!;
	const losing: Route = [
		route,
		async (call) => {
			await update(call);
			throw { message: 'No answer.' };
		},
	];
	site.routes.unshift(losing);
	onTestFinished(() => void site.routes.splice(site.routes.indexOf(losing), 1));
	const comeBack = site.refuse(/^GET .*posts.811/, { code: 'away', message: 'No answer.' });
	onTestFinished(comeBack);
	await press(button('Publish'));
	await press(button('Publish').last());
	await told('Publishing may have failed. No answer.');
	expect(site.find('posts', 811)?.status).toBe('publish');
	comeBack();
	await told('Post published.');
	await expect.element(button('Change post status: Published')).toBeVisible();
});

it('shows what was written on a phone to whoever comes back to the page, and leaves them the caret', async () => {
	await open(addPost(815, { content }));
	const field = () => document.querySelector<HTMLElement>('.is-root-container [contenteditable]')!;
	field().focus();
	await userEvent.keyboard('{End} and flow{Control>}s{/Control}');
	await told('Draft saved.');
	const post = site.find('posts', 815)!;
	const { raw } = post.content as { raw: string };
	const words = raw.replace('flow', 'flow, says the phone');
	Object.assign(post, { content: text(words), modified: '2030-01-01T00:00:00' });
	vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
	onTestFinished(() => void vi.useRealTimers());
	window.dispatchEvent(new Event('focus'));
	await expect.poll(() => field().textContent).toBe('Ebb and flow, says the phone');
	await userEvent.keyboard('!{Control>}s{/Control}');
	await expect
		.poll(() => site.find('posts', 815)!.content)
		.toMatchObject({
			raw: raw.replace('flow', 'flow!, says the phone'),
		});
});

it('leads whoever has lost the page to what it had autosaved beside a published post', async () => {
	const id = addPost(816, { content, status: 'publish', modified: '2024-05-07T09:00:00' });
	const { registry, leave } = await open(id);
	const { autosave, editPost } = registry.dispatch(editorStore);
	editPost({ title: 'Ebb and flow' });
	await autosave();
	leave();
	await open(id);
	await expect
		.element(page.getByRole('link', { name: 'View the autosave' }))
		.toHaveAttribute('href', expect.stringContaining('preview_id='));
});

it('keeps the blank before the next word of a title that the site stores without it', async () => {
	const { registry } = await open(addPost(803, { content }));
	const pattern = /^POST \/vt\/v2\/([\w-]+)\/(\d+)\/autosaves$/;
	const [, write] = site.routes.find(([route]) => route.source === pattern.source)!;
	const trimming: Route = [
		pattern,
		(call) => write({ ...call, data: { ...call.data, title: String(call.data.title).trim() } }),
	];
	site.routes.unshift(trimming);
	onTestFinished(() => void site.routes.splice(site.routes.indexOf(trimming), 1));
	const { getEditedPostAttribute, isSavingPost } = registry.select(editorStore);
	document
		.querySelector<HTMLElement>('[contenteditable="true"][aria-label^="Post title"]')!
		.focus();
	await userEvent.keyboard('{End} of the ');
	await expect.poll(() => getEditedPostAttribute('title')).toMatch(/of the\s$/);
	await registry.dispatch(editorStore).autosave();
	await expect.poll(isSavingPost).toBe(false);
	await userEvent.keyboard('north');
	await expect.poll(() => getEditedPostAttribute('title')).toMatch(/^Tides of the\snorth$/);
});

it.each([
	['Rename', 'Name', 'Name updated'],
	['Duplicate', 'Title', '"Flood" successfully created.'],
])('takes the name that is typed once "%s" was clicked', async (action, label, notice) => {
	await open(addPost(action === 'Rename' ? 805 : 806));
	await button('Actions').click();
	await control('menuitem', action).click();
	await expect.element(control('textbox', label)).toHaveFocus();
	await userEvent.keyboard('{Control>}a{/Control}Flood{Enter}');
	await told(notice);
});
