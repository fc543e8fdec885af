import { store as coreStore } from '@veltrane/core-data';
import { dispatch, resolveSelect, select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { findBarriers } from '../testing/accessibility';
import { Panels } from './panels';
import {
	act,
	addPost,
	button,
	forgetNotices,
	notices,
	open,
	press,
	site,
	told,
	uncovered,
} from './scene';

it('has all of its panels in the private interface', () => {
	expect(Object.keys(Panels).filter((name) => name !== 'mergeBaseAndUserConfigs')).toHaveLength(24);
});

it('edits a post, gives it terms, an excerpt and a date, and publishes it once the site agrees', async () => {
	await open(101);
	const readPost = () => select(coreStore).getEditedEntityRecord('postType', 'post', 101) || {};
	await page.getByText('The boats are still.').last().click();
	await userEvent.keyboard('{End} So is the sea.');

	// What the user ticks and writes while the site creates a term must not be lost.
	let answer = () => {};
	const answered = new Promise<void>((resolve) => (answer = resolve));
	site.routes.unshift([
		/^POST \/vt\/v2\/categories$/,
		() => answered.then(() => ({ id: 4, name: 'Tides', parent: 0 })),
	]);
	await press(button('Add New Category'));
	const newName = page.getByRole('textbox', { name: 'New Category Name' });
	await press(newName, 'Tides{Enter}');
	await press(newName, ' and winds');
	await press(page.getByRole('checkbox', { name: 'Bread & Salt' }), ' ');
	answer();
	await expect.poll(() => readPost().categories).toHaveLength(2);
	await expect.element(newName).toHaveValue('Tides and winds');

	await press(page.getByRole('combobox', { name: 'Add New Tag' }), 'boats,gulls,');
	await expect.poll(() => readPost().tags).toHaveLength(2);
	await press(button('Add an excerpt…'));
	await press(
		page.getByRole('textbox', { name: 'Write an excerpt (optional)' }),
		'Still water.{Escape}',
	);
	await expect.element(button('Edit excerpt')).toHaveFocus();

	await press(button('Publish'));
	await press(button('Publish: Immediately'));
	await press(page.getByRole('button', { name: /May 7, 2024/ }));
	expect(await findBarriers()).toEqual([]);

	const agree = site.refuse(/^PUT \/vt\/v2\/posts/);
	await press(button('Publish').last());
	await told('Publishing failed. You may not do that.');
	agree();
	await press(button('Publish').last());
	await expect.element(page.getByRole('link', { name: 'A morning by the sea' })).toHaveFocus();
	expect(site.find('posts', 101)).toMatchObject({
		status: 'publish',
		date: '2024-05-07T09:00:00',
		categories: [3, 4],
		tags: expect.arrayContaining([12]),
		excerpt: { raw: 'Still water.' },
		content: { raw: expect.stringContaining('The boats are still. So is the sea.') },
	});
});

it('duplicates a post with what was just typed, trashes and restores it, and tells refusals as such', async () => {
	await open(102);
	await page.getByText('Flour, water and a night of rest.').last().click();
	await userEvent.keyboard('{End} And salt.');
	await act('Duplicate');
	await expect.element(page.getByRole('textbox', { name: 'Title', exact: true })).toHaveFocus();
	await userEvent.keyboard('{Enter}');
	await told('"How we bake our bread (Copy)" successfully created.');
	expect(site.collections.posts!.at(-1)).toMatchObject({
		status: 'draft',
		content: { raw: expect.stringContaining('And salt.') },
	});

	const agree = site.refuse(/^DELETE/, { code: 'unknown_error' });
	await act('Move to Trash');
	await press(button('Trash'));
	await told('An error occurred while moving to trash the item.');
	agree();
	await act('Move to Trash');
	await press(button('Trash'));
	await told('"How we bake our bread" moved to trash.');

	await act('Restore');
	await told('"How we bake our bread" has been restored.');
	expect(site.find('posts', 102)).toMatchObject({
		status: 'draft',
		content: { raw: expect.stringContaining('And salt.') },
	});

	await act('Move to Trash');
	await press(button('Trash'));
	await uncovered();
	forgetNotices();
	const agreeAgain = site.refuse(/^PUT/);
	await act('Restore');
	await expect.poll(notices).toEqual(['You may not do that.']);
	agreeAgain();
	await press(button('Save'));
	await expect.poll(() => site.find('posts', 102)!.status).toBe('draft');
});

it('saves a template and a page together, and keeps both when the site refuses', async () => {
	await open(105, 'page');
	const template = ['postType', 'vt_template', 'plain//page'] as const;
	await resolveSelect(coreStore).getEntityRecord(...template);
	dispatch(coreStore).editEntityRecord(...template, { title: 'Quiet Pages' });
	dispatch(coreStore).editEntityRecord('postType', 'page', 105, { title: 'About us' });
	const save = () =>
		press(
			page.elementLocator(document.querySelector('.editor-entities-saved-states__save-button')!),
		);

	const agree = site.refuse(/^PUT/);
	await press(button('Save'));
	await expect.element(page.getByText('2 site changes')).toBeVisible();
	await save();
	await told('Saving failed.');
	agree();
	await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'false');
	await press(button('Save'));
	await expect.element(page.getByRole('checkbox', { name: 'Quiet Pages' })).toBeChecked();
	await save();
	await told('Site updated.');
	expect([
		site.find('templates', 'plain//page')!.title,
		site.find('pages', 105)!.title,
	]).toMatchObject([{ raw: 'Quiet Pages' }, { raw: 'About us' }]);
});

it('hides a block type from the inserter in the preferences, and lists the blocks that are added', async () => {
	await open(110);
	await press(button('Options'));
	await press(page.getByRole('menuitem', { name: 'Preferences' }));
	await page.getByRole('tab', { name: 'Blocks' }).click();
	await press(page.getByRole('checkbox', { name: 'Verse' }), ' ');
	await expect.element(page.getByText(/1 block is hidden/)).toBeVisible();
	expect(await findBarriers()).toEqual([]);
	await userEvent.keyboard('{Escape}');

	await press(button('Add block').first());
	await press(button('Heading'));
	await expect.element(button('Verse')).not.toBeInTheDocument();
	await press(button('Document Overview'));
	await expect.element(page.getByRole('treeitem', { name: 'Heading' })).toHaveFocus();
	await userEvent.keyboard('{Escape}');
	await expect.element(page.getByRole('tree')).not.toBeInTheDocument();
});

it('edits the blocks that only a browser has: a table, a feed that the site draws, markup and text columns', async () => {
	const { blocks } = await open(106, 'page', { settings: { styles: [{ css: 'b{color:teal}' }] } });
	const drawn = (title: string) => expect.element(page.getByTitle(title, { exact: true }));
	await drawn('Archives').toHaveAttribute('srcdoc', expect.stringContaining('April 2024'));
	await page.getByRole('spinbutton', { name: 'Row count' }).fill('100000');
	await press(button('Create Table'));
	await expect.element(page.getByRole('spinbutton', { name: 'Row count' })).toBeInvalid();
	await page.getByRole('spinbutton', { name: 'Row count' }).fill('1');
	await press(button('Create Table'));
	const cells = page.getByRole('textbox', { name: 'Body cell text' });
	await expect.element(cells.first()).toHaveFocus();
	await userEvent.keyboard('Tide');
	for (const [entry, words] of [
		['Insert column before', 'By day'],
		['Insert row after', 'By night'],
	] as const) {
		await press(button('Edit table'));
		await press(page.getByRole('menuitem', { name: entry }));
		await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
		await userEvent.keyboard(words);
	}
	await expect
		.poll(() => cells.elements().map((cell) => cell.textContent))
		.toEqual(['By day', 'Tide', '', 'By night', '', '']);
	await press(page.getByRole('switch', { name: 'Footer section' }), ' ');
	await press(button('Edit table'));
	await press(page.getByRole('menuitem', { name: 'Delete row' }));
	await expect
		.poll(() => cells.elements().map((cell) => cell.textContent))
		.toEqual(['By day', 'Tide', '']);
	await expect.element(page.getByRole('switch', { name: 'Footer section' })).toBeChecked();
	await expect.element(cells.first()).toHaveFocus();

	site.routes.unshift([/block-renderer\/core\/rss/, () => ({ rendered: null })]);
	await page.getByRole('textbox', { name: 'RSS URL' }).click();
	await userEvent.keyboard('example.org/feed{Enter}');
	await expect.element(page.getByText(/^Error loading block/)).toBeInTheDocument();
	site.routes.shift();
	await page.getByRole('spinbutton', { name: 'Number of items' }).fill('1');
	await drawn('RSS').toHaveAttribute('srcdoc', expect.stringContaining('High water at noon'));
	expect(site.log.findLast((line) => line.includes('core/rss'))).toMatch(
		/feedURL%5D=http%3A%2F%2Fexample.*post_id=106/,
	);

	await page.getByText('Flood').last().click();
	await page.getByRole('spinbutton', { name: 'Columns' }).fill('4');
	await expect.element(page.getByRole('textbox', { name: 'Column 4 text' })).toBeVisible();
	await expect.element(page.getByRole('spinbutton', { name: 'Columns' })).toHaveFocus();
	await press(page.getByRole('textbox', { name: 'Column 4 text' }), 'Neap');
	await expect
		.poll(() => blocks.getSelectedBlock()?.attributes.content)
		.toEqual([{ children: 'Ebb' }, { children: 'Flood' }, {}, { children: 'Neap' }]);

	await page.getByRole('textbox', { name: 'HTML' }).click();
	await press(button('Preview'));
	const preview = page.getByTitle('Custom HTML Preview');
	await expect.element(preview).toHaveAttribute('tabindex', '-1');
	expect(preview.element().getAttribute('srcdoc')).toMatch(/color: ?teal.*<b>six/s);
	expect(await findBarriers()).toEqual([]);
});

it('writes on in the markup after a look at its preview', async () => {
	const raw =
		'<!-- vt:html -->\n<b>six</b>\n<!-- /vt:html -->\n\n<!-- vt:paragraph -->\n<p>Later</p>\n<!-- /vt:paragraph -->';
	const { blocks } = await open(addPost(902, { content: { raw } }));
	await page.getByRole('textbox', { name: 'HTML' }).click();
	await userEvent.keyboard('{Home}{ArrowRight>6/}');
	await button('Preview').click();
	await expect.element(page.getByTitle('Custom HTML Preview')).toBeVisible();
	await button('HTML').click();
	await userEvent.keyboard('{Backspace}t');
	await expect.poll(() => blocks.getBlocks()[0]?.attributes.content).toBe('<b>sit</b>');
	// The preview as a whole has the keyboard once it is clicked.
	await button('Preview').click();
	await page.getByText('Later').click();
	await page.getByTitle('Custom HTML Preview').click({ force: true });
	await button('HTML').click();
	await userEvent.keyboard('{Backspace}p');
	await expect.poll(() => blocks.getBlocks()[0]?.attributes.content).toBe('<b>sip</b>');
});

it('takes back what was done to a table one by one', async () => {
	const table = '<table><tbody><tr><td>a</td><td>b</td></tr></tbody></table>';
	const raw = `<!-- vt:table -->\n<figure class="vt-block-table">${table}</figure>\n<!-- /vt:table -->`;
	await open(addPost(901, { content: { raw } }));
	const cells = page.getByRole('textbox', { name: 'Body cell text' });
	const read = () => cells.elements().map((cell) => cell.textContent);
	for (const index of [0, 1]) {
		await cells.nth(index).click();
		await userEvent.keyboard('{End}!');
	}
	for (const length of [3, 4]) {
		await press(button('Edit table'));
		await press(page.getByRole('menuitem', { name: 'Insert column after' }));
		await expect.poll(read).toHaveLength(length);
	}
	for (const left of [
		['a!', 'b!', ''],
		['a!', 'b!'],
		['a!', 'b'],
		['a', 'b'],
	]) {
		dispatch(editorStore).undo();
		await expect.poll(read).toEqual(left);
	}
});
