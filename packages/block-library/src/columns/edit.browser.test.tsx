import { store } from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const layouts = () => page.getByText('Select a layout').query();

test('layouts are offered for new columns only, and no longer once something stands in them', async () => {
	const { host } = await mountEditor({ title: 'Title' });
	const read = async () => (await host.requestHtml()).html;
	await userEvent.click(page.getByLabelText('Add block'));
	await choose('Columns');
	await expect.poll(layouts).not.toBeNull();

	const [first] = select(store).getBlockOrder(select(store).getSelectedBlockClientId()!);
	const notes = createBlock('core/paragraph', { content: 'Notes' });
	dispatch(store).replaceInnerBlocks(first!, [notes]);
	await expect.poll(layouts).toBeNull();

	const whole = await read();
	host.emit('onUndoPressed');
	host.emit('onUndoPressed');
	await expect.poll(read).toBe('');
	host.emit('onRedoPressed');
	await expect.poll(read).toContain('vt:column');
	// The sheet would come after a moment: this takes longer.
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(page.getByText('Number of columns')).toBeVisible();
	expect(layouts()).toBeNull();
	host.emit('onRedoPressed');
	await expect.poll(read).toBe(whole);
});
