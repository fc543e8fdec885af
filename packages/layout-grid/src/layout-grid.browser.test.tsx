import { store } from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const press = (label: string | RegExp) => userEvent.click(page.getByLabelText(label).last());

test('a grid is aligned in one undo step, and a column takes its own alignment and padding', async () => {
	const { host, savedHtml } = await mountEditor({ title: 'Title' });
	const read = savedHtml;
	const alignments = async () => (await read()).match(/(?<="verticalAlignment":)[^,}]+/g)?.join();
	const align = async (title: string) => {
		await press('Change vertical alignment');
		await choose(title);
	};
	await press('Add block');
	await choose('Layout Grid');
	await choose('Two');
	await expect.poll(read).toContain('"column2DesktopSpan":6');

	await align('Align middle');
	await expect.poll(alignments).toBe('"center","center","center"');
	host.emit('onUndoPressed');
	await expect.poll(alignments).toBeUndefined();
	expect(await read()).toContain('"column2DesktopSpan":6');
	host.emit('onRedoPressed');
	await expect.poll(alignments).toBeDefined();

	await press(/^Column Block/);
	await align('Align bottom');
	await expect.poll(alignments).toBe('null,"center","bottom"');
	await press('Open Settings');
	await choose('Padding');
	await choose('Large');
	await expect.poll(read).toContain('__padding-large is-vertically-aligned-bottom');
});

test('a new grid offers its layouts until something stands in it', async () => {
	await mountEditor({ title: 'Title' });
	const sheet = () => page.getByText('Select a layout').query();
	await press('Add block');
	await choose('Layout Grid');
	await expect.poll(sheet).not.toBeNull();
	const { getBlockOrder, getSelectedBlockClientId } = select(store);
	const [first] = getBlockOrder(getSelectedBlockClientId()!);
	dispatch(store).replaceInnerBlocks(first!, [createBlock('core/paragraph', { content: 'Notes' })]);
	await expect.poll(sheet).toBeNull();
});

test('a second tap on a number of columns takes no further column', async () => {
	const { host, savedHtml } = await mountEditor({ title: 'Title' });
	const read = async () => (await savedHtml()).match(/Text \d/g)?.join();
	await press('Add block');
	await choose('Layout Grid');
	await choose('Four');
	const { getBlockOrder, getSelectedBlockClientId } = select(store);
	const columns = () => getBlockOrder(getSelectedBlockClientId()!);
	await expect.poll(columns).toHaveLength(4);
	for (const [index, column] of columns().entries()) {
		const text = createBlock('core/paragraph', { content: `Text ${index + 1}` });
		dispatch(store).replaceInnerBlocks(column, [text]);
	}
	await press('Open Settings');
	const three = page.getByText('Three', { exact: true });
	// Hovering scrolls the tile into view, and waits until the sheet has stopped moving.
	await userEvent.hover(three);
	const place = pointOn(three.element());
	await tap(place);
	await tap(place);
	await expect.poll(read).toBe('Text 1,Text 2,Text 3');
	await expect.element(page.getByText('1 column removed with its content')).toBeVisible();
	host.emit('onUndoPressed');
	await expect.poll(read).toBe('Text 1,Text 2,Text 3,Text 4');
});
