import { store as coreStore } from '@veltrane/core-data';
import { dispatch, resolveSelect, select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/browser';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newPost, text } from '../host/site/rest/records';
import { findBarriers } from '../testing/accessibility';
import {
	act,
	addPost,
	button,
	control,
	forgetNotices,
	notices,
	open,
	press,
	site,
	told,
	uncovered,
} from './scene';

const edited = (id: number) =>
	select(coreStore).getEditedEntityRecord('postType', 'post', id) || {};
const offered = async () => {
	await uncovered();
	await press(button('Actions'));
	await expect.element(page.getByRole('menuitem').first()).toHaveFocus();
	const labels = page
		.getByRole('menuitem')
		.elements()
		.map((item) => item.textContent);
	await userEvent.keyboard('{Escape}');
	return labels;
};

it('assigns the tags that are left once the one that the site refused is taken away', async () => {
	await open(addPost(120));
	const agree = site.refuse(/^POST \/vt\/v2\/tags/);
	const field = control('combobox', 'Add New Tag');
	await field.fill('nets,knots,');
	await expect.poll(notices).toEqual(['You may not do that.']);
	agree();
	await press(button('Remove Tag: knots'));
	await expect.poll(() => edited(120).tags).toHaveLength(1);
	expect(site.find('tags', edited(120).tags[0])!.name).toBe('nets');
});

it('tells of a new tag, which goes again in one step', async () => {
	await open(addPost(143));
	const undo = () => press(button('Undo'));
	await press(control('checkbox', 'Bread & Salt'), ' ');
	await press(control('combobox', 'Add New Tag'), 'rocks{Enter}');
	await expect.poll(() => edited(143).tags).toHaveLength(1);
	expect(document.querySelector('[aria-live=polite]')!.textContent).toBe('Tag added');
	await undo();
	expect(edited(143)).toMatchObject({ tags: [], categories: [expect.any(Number)] });
	await undo();
	expect(edited(143).categories).toEqual([]);
});

it("leaves the post alone when keys undo what isn't the post's", async () => {
	await open(addPost(144));
	await press(control('checkbox', 'Bread & Salt'), ' ');
	await press(button('Add block').first());
	const search = page.getByRole('searchbox').first();
	await press(search, 'gall{Control>}z{/Control}');
	await expect.element(search).not.toHaveValue('gall');
	expect(edited(144).categories).toHaveLength(1);
});

it('stores the removal of a tag for somebody who may create none', async () => {
	await open(addPost(121, { tags: [11, 12], _links: { 'vt:action-assign-tags': [{}] } }));
	await expect.element(button('Remove Tag: sea')).toBeVisible();
	await press(control('combobox', 'Add New Tag'), 'whales{Enter}');
	await press(button('Remove Tag: sea'));
	expect(edited(121).tags).toEqual([12]);
	await press(button('Submit for Review'));
	await press(button('Submit for Review').last());
	await expect.poll(() => site.find('posts', 121)).toMatchObject({ status: 'pending', tags: [12] });
});

it('keeps a post in the trash whose new status was never saved, and deletes it for good', async () => {
	await open(addPost(122));
	await press(button('Change post status: Draft'));
	await press(page.getByRole('radio', { name: 'Published' }), ' {Escape}');
	await expect.element(button('Save draft')).not.toBeInTheDocument();
	await act('Move to Trash');
	await press(button('Trash'));
	await told('"Tides" moved to trash.');
	expect(await offered()).toEqual(['Restore', 'Permanently delete']);
	await act('Permanently delete');
	await told('"Tides" permanently deleted.');
	expect(site.find('posts', 122)).toBeUndefined();
	await expect.element(button('Actions')).toHaveAttribute('aria-disabled', 'true');
});

it('speaks of a post without a title as of one', async () => {
	const { registry } = await open(addPost(127, { status: 'publish', title: text('') }));
	await resolveSelect(coreStore).getEntityRecord('root', 'site', undefined);
	dispatch(coreStore).editEntityRecord('root', 'site', undefined, { title: 'The Pier' });
	registry.dispatch(editorStore).editPost({ excerpt: 'Ebb &amp; flood' });
	await expect.element(page.getByText('Ebb & flood')).toBeVisible();
	await press(button('Save'));
	await expect.element(control('checkbox', 'Untitled')).toBeChecked();
	registry.dispatch(editorStore).editPost({ title: '127' });
	await expect.element(control('checkbox', '127')).toBeChecked();
	registry.dispatch(editorStore).editPost({ title: '' });
	await press(button('Cancel'));
	await act('Move to Trash');
	const question = 'Are you sure you want to move to trash "(no title)"?';
	await expect.element(page.getByText(question)).toBeVisible();
	await press(button('Trash'));
	await told('"(no title)" moved to trash.');
});

it('renames a post without publishing what else was changed of it', async () => {
	await open(addPost(126));
	await press(button('Change post status: Draft'));
	await press(page.getByRole('radio', { name: 'Published' }), ' {Escape}');
	await act('Rename');
	await press(control('textbox', 'Name'), '{Control>}a{/Control}Ebb{Enter}');
	await told('Name updated');
	expect(site.find('posts', 126)).toMatchObject({ status: 'draft', title: { raw: 'Ebb' } });
	expect(edited(126)).toMatchObject({ status: 'publish', title: 'Ebb' });
});

it('saves with a shortcut what is being written in a popover, and has the browser ask before that goes', async () => {
	await open(addPost(129));
	await press(button('Add an excerpt…'));
	await expect.element(control('textbox', 'Write an excerpt (optional)')).toHaveFocus();
	await userEvent.keyboard('Still{Control>}s{/Control}');
	await expect.poll(() => site.find('posts', 129)?.excerpt).toMatchObject({ raw: 'Still' });

	const asksToStay = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
	await expect.poll(asksToStay).toBe(false);
	await userEvent.keyboard(' boats');
	expect(asksToStay()).toBe(true);
	await userEvent.keyboard('{Escape}');
});

it('keeps what somebody else writes in an excerpt while it is open here, and goes on at its end', async () => {
	await open(addPost(144));
	await press(button('Add an excerpt…'));
	await expect.element(control('textbox', 'Write an excerpt (optional)')).toHaveFocus();
	await userEvent.keyboard('Still boats');
	dispatch(coreStore).editEntityRecord('postType', 'post', 144, { excerpt: ' and gulls' });
	await userEvent.keyboard('{Escape}');
	await expect.poll(() => edited(144).excerpt).toBe('Still boats and gulls');

	await button('Edit excerpt').click();
	await expect.element(control('textbox', 'Write an excerpt (optional)')).toHaveFocus();
	await userEvent.keyboard(' at rest{Escape}');
	await expect.poll(() => edited(144).excerpt).toBe('Still boats and gulls at rest');
});

it('offers a date while another post of the site has none', async () => {
	addPost(127, { status: 'publish', date: null });
	await open(addPost(128));
	await press(button('Change post status: Draft'));
	await press(page.getByRole('radio', { name: 'Scheduled' }), ' ');
	await press(button('View next month'));
	await press(page.getByRole('button', { name: /June 7, 2024/ }));
	expect(edited(128)).toMatchObject({ status: 'future', date: '2024-06-07T09:00:00' });
});

it('takes a page that was deleted for no new one, to which patterns are offered', async () => {
	const content = text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->');
	site.collections.pages!.push({ ...newPost(123, 'page'), status: 'trash', content });
	const { blocks } = await open(123, 'page');
	await expect.poll(() => blocks.getPatternsByBlockTypes('core/post-content')).not.toEqual([]);
	await act('Permanently delete');
	await expect.poll(() => blocks.getBlockCount()).toBe(0);
	expect(page.getByRole('dialog').elements()).toEqual([]);
});

it('uploads outside pictures, and is finished only when the last has settled', async () => {
	const image = (name: string) =>
		`<!-- vt:image -->\n<figure class="vt-block-image"><img src="https://elsewhere.invalid/${name}.png" alt=""/></figure>\n<!-- /vt:image -->`;
	let answer = (_picture: Response) => {};
	const slow = new Promise<Response>((resolve) => (answer = resolve));
	const fetching = vi
		.spyOn(window, 'fetch')
		.mockImplementation(async (url) =>
			String(url).endsWith('slow.png?') ? slow : new Response('', { status: 404 }),
		);
	onTestFinished(() => fetching.mockRestore());
	const { blocks } = await open(
		addPost(123, { content: text(['low%20tide', 'reef', 'slow'].map(image).join('\n\n')) }),
	);
	await press(button('Publish'));
	await press(button('Select image block.').last());
	expect(blocks.getSelectedBlock()?.attributes.url).toMatch(/slow/);
	await press(button('Upload'));
	await expect.poll(() => fetching.mock.settledResults[0]?.type).toBe('fulfilled');
	await expect.element(button('Upload')).not.toBeInTheDocument();
	answer(new Response('picture', { headers: { 'Content-Type': 'image/png' } }));
	await expect.element(button('Upload')).toBeVisible();
	const failure = 'Error while uploading file low tide.png, reef.png to the media library.';
	await told(failure);
	await expect.poll(() => button('Select image block.').elements()).toHaveLength(2);
	expect(blocks.getBlocks().map(({ attributes }) => attributes.id)).toEqual([
		undefined,
		undefined,
		site.collections.media![0]!.id,
	]);
	expect(document.activeElement!.closest('.editor-post-publish-panel')).not.toBeNull();

	fetching.mockClear();
	await press(button('Upload'));
	await expect.poll(() => fetching.mock.settledResults).toHaveLength(2);
	await expect.element(button('Upload')).toBeVisible();
	expect(notices().filter((text) => text === failure)).toHaveLength(1);
});

it('remembers a press of the publish button across the panel for several records', async () => {
	const { registry } = await open(addPost(124));
	registry.dispatch(editorStore).disablePublishSidebar();
	onTestFinished(() => registry.dispatch(editorStore).enablePublishSidebar());
	await resolveSelect(coreStore).getEntityRecord('root', 'site', undefined);
	dispatch(coreStore).editEntityRecord('root', 'site', undefined, { title: 'The Quay' });
	registry.dispatch(editorStore).editPost({ title: 'Spring tides' });
	await press(button('Publish'));
	await press(button('Cancel'));
	await expect.element(button('Publish')).toHaveFocus();
	expect(site.log.filter((line) => /^PUT.*124/.test(line))).toEqual([]);

	await userEvent.keyboard('{Enter}');
	await expect.element(control('checkbox', 'Spring tides')).toBeChecked();
	expect(await findBarriers()).toEqual([]);
	await userEvent.keyboard('{Enter}');
	await told('Post published.');
	expect([site.settings.title, site.find('posts', 124)]).toMatchObject([
		'The Quay',
		{ status: 'publish', title: { raw: 'Spring tides' } },
	]);
	await expect.poll(() => registry.select(editorStore).isEditedPostDirty()).toBe(false);
});

it('sends a post once that goes out with other records, and forgets a refusal that was made good', async () => {
	const { registry } = await open(addPost(154, { status: 'publish' }));
	await resolveSelect(coreStore).getEntityRecord('root', 'site', undefined);
	dispatch(coreStore).editEntityRecord('root', 'site', undefined, { title: 'The Pier' });
	registry.dispatch(editorStore).editPost({ title: 'Neap tides' });
	const agree = site.refuse(/^PUT.*154/);
	await press(button('Save'));
	await press(button('Save').last());
	await expect.poll(notices).toEqual(['Updating failed. You may not do that.', 'Saving failed.']);
	expect(site.log.filter((line) => /^PUT.*154/.test(line))).toHaveLength(1);
	agree();
	await dispatch(coreStore).saveEditedEntityRecord('postType', 'post', 154);
	await expect.poll(notices).toEqual(['Saving failed.']);
});

it('resets a template to its theme, and tells a refusal as such', async () => {
	const id = 'plain//index';
	Object.assign(site.find('templates', id)!, { source: 'custom', content: text('<p>Mine</p>') });
	const { registry } = await open(id, 'vt_template');
	expect(await offered()).toEqual(['Reset']);
	for (const refused of [/^GET.*source=theme/, /^PUT/]) {
		const agree = site.refuse(refused);
		await act('Reset');
		await press(button('Reset'));
		await expect.poll(notices).toEqual(['You may not do that.']);
		expect(registry.select(editorStore).getEditedPostContent()).toContain('Mine');
		agree();
		forgetNotices();
	}
	await act('Reset');
	await press(button('Reset'));
	await told('"Index" reset.');
	await expect.element(page.getByText('Latest from the harbour').last()).toBeVisible();
	expect(site.find('templates', id)!.source).toBe('theme');
});

it('duplicates a template part that was never edited', async () => {
	await open('plain//header', 'vt_template_part');
	await act('Duplicate');
	await expect.element(page.getByRole('radio', { name: /Header/ })).toBeChecked();
	await control('textbox', 'Name').fill('header');
	expect(await findBarriers()).toEqual([]);
	await userEvent.keyboard('{Enter}');
	await told('"Header" duplicated.');
	expect(site.find('template-parts', 'plain//header-2')).toMatchObject({
		area: 'header',
		content: { raw: expect.stringContaining('Ahoy') },
	});
});

it('renames, duplicates and deletes a pattern', async () => {
	await open(202, 'vt_block');
	await act('Rename');
	await press(control('textbox', 'Name'), '{End} &amp; more{Enter}');
	await told('Name updated');

	await act('Duplicate');
	const agree = site.refuse(/^POST/);
	await press(control('textbox', 'Name'));
	await told('You may not do that.');
	agree();
	await press(control('textbox', 'Name'));
	await told('"Author’s note & more" duplicated.');
	expect(site.collections.blocks!.at(-1)).toMatchObject({
		meta: { vt_pattern_sync_status: 'unsynced' },
		content: { raw: expect.stringContaining('kitchen table') },
	});

	await act('Delete');
	await press(button('Delete'));
	await told('"Author’s note & more" deleted.');
	expect(site.find('blocks', 202)).toBeUndefined();
});

it('leads the focus into the side panels and back to their buttons', async () => {
	const heading =
		'<!-- vt:heading {"level":3} -->\n<h3 class="vt-block-heading">Neap <em>tide</em></h3>\n<!-- /vt:heading -->';
	const { blocks } = await open(addPost(125, { content: text(heading) }));
	const toggleList = () => userEvent.keyboard('{Shift>}{Alt>}o{/Alt}{/Shift}');
	await toggleList();
	await expect.element(page.getByRole('treeitem')).toHaveFocus();
	await toggleList();
	await expect.element(button('Document Overview')).toHaveFocus();

	await userEvent.keyboard('{Enter}');
	await press(control('tab', 'List View'), '{ArrowRight}{Enter}');
	await press(page.getByRole('link', { name: /H3.*Neap tide.*Incorrect heading level/ }));
	expect(blocks.getSelectedBlock()?.name).toBe('core/heading');
	expect(await findBarriers()).toEqual([]);

	await press(button('Add block').first());
	expect(await findBarriers()).toEqual([]);
	await press(button('Close block inserter'));
	await expect.element(button('Add block').first()).toHaveFocus();

	const toggleSettings = () => userEvent.keyboard('{Shift>}{Alt>}i{/Alt}{/Shift}');
	await toggleSettings();
	await expect.element(button('Actions')).not.toBeInTheDocument();
	await toggleSettings();
	await expect.element(button('Actions')).toBeVisible();
});

it('changes nothing of a text that the settings cover in a narrow window, and writes on there afterwards', async () => {
	const { blocks } = await open(
		addPost(176, { content: text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->') }),
	);
	await page.viewport(600, 900);
	await page.getByText('Ebb').last().click();
	await userEvent.keyboard('{End}');
	await button('Settings').click();
	await button('Categories').click();
	await userEvent.keyboard(' {Enter}{Backspace}{Backspace}{Backspace}');
	await button('Close Settings').first().click();
	await userEvent.keyboard(' and flow');
	await expect
		.poll(() => blocks.getBlocks().map(({ attributes }) => String(attributes.content)))
		.toEqual(['Ebb and flow']);
	// Brings back the settings for other tests.
	await page.viewport(1280, 900);
	await expect.element(button('Actions')).toBeVisible();
});

it('opens a panel also by a double click, whose second half fell on "Cancel" or closed it again', async () => {
	await open(
		addPost(178, { content: text('<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->') }),
	);
	await button('Add block').first().dblClick();
	await expect.element(button('Close block inserter')).toBeVisible();
	await button('Publish').dblClick();
	await expect.element(button('Cancel')).toBeVisible();
});

it('selects no word of the title by the second half of a double click that closes a panel above it', async () => {
	const lines = '<!-- vt:paragraph -->\n<p>Ebb</p>\n<!-- /vt:paragraph -->\n\n'.repeat(40);
	await open(addPost(177, { title: text('Tides and winds '.repeat(9)), content: text(lines) }));
	for (const [panel, close] of [
		['Add block', 'Close block inserter'],
		['Document Overview', 'Close'],
	] as const) {
		await button(panel).first().click();
		control('textbox', /^Post title/)
			.element()
			.scrollIntoView();
		await button(close).first().dblClick();
		await expect.element(button(close)).not.toBeInTheDocument();
		expect(String(getSelection())).toBe('');
	}
});
