import { store } from '@veltrane/block-editor';
import { createBlock, serialize } from '@veltrane/blocks';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const layouts = () => page.getByText('Select a layout').query();

test('layouts are offered for new columns only, and no longer once something stands in them', async () => {
	const { host, savedHtml } = await mountEditor({ title: 'Title' });
	const read = savedHtml;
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
	// If the sheet with the layouts opened again, it would be open before the settings are.
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(page.getByText('Number of columns')).toBeVisible();
	expect(layouts()).toBeNull();
	host.emit('onRedoPressed');
	await expect.poll(read).toBe(whole);
});

test('columns that go with what they hold are told of', async () => {
	const { savedHtml } = await mountEditor({
		html: serialize([
			createBlock('core/columns', {}, [
				createBlock('core/column', {}, [createBlock('core/paragraph', { content: 'Kept' })]),
				createBlock('core/column', {}, [createBlock('core/paragraph', { content: 'Notes' })]),
				createBlock('core/column'),
			]),
		]),
	});
	const read = async () => (await savedHtml()).match(/Kept|Notes|<!-- vt:column /g)?.length;
	await expect.element(page.getByText('Kept')).toBeVisible();
	dispatch(store).selectBlock(select(store).getBlockOrder()[0]!);
	await userEvent.click(page.getByLabelText('Open Settings'));
	const decrease = page.getByLabelText('Decrease').first();
	const notice = page.getByText('1 column removed with its content');
	await userEvent.click(decrease);
	await expect.poll(read).toBe(4);
	expect(notice.query()).toBeNull();
	await userEvent.click(decrease);
	await expect.element(notice).toBeVisible();
});

test('only a column that is added takes the alignment of its row', async () => {
	await mountEditor({
		html: serialize([
			createBlock('core/columns', { verticalAlignment: 'bottom' }, [createBlock('core/column')]),
		]),
	});
	const getRow = () => select(store).getBlocks()[0];
	const alignments = () =>
		getRow()?.innerBlocks.map(({ attributes }) => attributes.verticalAlignment);
	await expect.poll(() => getRow()?.attributes.verticalAlignment).toBe('bottom');
	await dispatch(store).insertBlock(createBlock('core/column'), 1, getRow()!.clientId);
	await expect.poll(alignments).toEqual([undefined, 'bottom']);
});
