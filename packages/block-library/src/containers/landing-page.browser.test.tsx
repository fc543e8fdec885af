import { type Block, type BlockType, createBlock, parse, serialize } from '@veltrane/blocks';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { pointOn, touch } from '@veltrane/preview/testing/touch';
import type { ReactNode } from 'react';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ColumnEdit } from '../column/edit';
import { ColumnsEdit } from '../columns/edit';
import { GroupEdit } from '../group/edit';
import { ParagraphEdit } from '../paragraph/edit';

/** Describes blocks and the blocks within them, as in "group(Hello image)". */
const outline = (blocks: readonly Block[]): string =>
	blocks
		.map(({ name, attributes: { content, text, width }, innerBlocks }) => {
			const label = String(content ?? text ?? '') || width || name.slice('core/'.length);
			return innerBlocks.length > 0 ? `${label}(${outline(innerBlocks)})` : label;
		})
		.join(' ');

async function open(html = '') {
	const { host, savedHtml } = await mountEditor({
		html,
		title: 'Title',
		capabilities: { reusableBlock: true },
	});
	const readHtml = savedHtml;
	return { host, readHtml, read: async () => outline(parse(await readHtml())) };
}

const choose = (text: string) => userEvent.click(page.getByText(text, { exact: true }).last());
const press = (label: string) =>
	userEvent.click(page.getByLabelText(label, { exact: true }).last());
const sheetsGone = () => expect.poll(() => page.getByRole('dialog').query()).toBeNull();
const append = () => userEvent.click(page.getByTestId('appender-button'));

async function pick(title: string) {
	await userEvent.fill(page.getByPlaceholder('Search blocks'), title);
	await userEvent.click(page.getByRole('dialog').getByText(title, { exact: true }).first());
}

/** Adds a block after the selected one. */
async function insert(title: string) {
	await userEvent.click(page.getByTestId('add-block-button'));
	await pick(title);
}

async function write(text: string) {
	await sheetsGone();
	await expect.poll(() => (document.activeElement as HTMLElement).isContentEditable).toBe(true);
	await userEvent.keyboard(text);
}

async function pickPicture(title: string) {
	await choose('Veltrane Media Library');
	await userEvent.click(page.getByTitle(title));
}

async function closeSheet() {
	await userEvent.keyboard('{Escape}');
	await sheetsGone();
}

test('a landing page is built from nothing, rearranged, taken back and brought again', async () => {
	const { host, read, readHtml } = await open();

	await insert('Cover');
	await sheetsGone();
	await choose('Add image or video');
	await pickPicture('Harbour');
	await write('Welcome');
	await insert('Buttons');
	await write('Buy');
	await append();
	await expect.poll(read).toBe('cover(Welcome buttons(Buy button))');
	await write('Ask');
	await press('Open Settings');
	await choose('Button width');
	await choose('50%');
	await closeSheet();
	await press('Edit link');
	await choose('Link to');
	await userEvent.fill(page.getByPlaceholder('Search or type URL'), 'example.com');
	await userEvent.keyboard('{Enter}');
	await expect.poll(readHtml).toMatch(/width-50"><a [^>]*href="http:\/\/example.com">Ask/);
	await expect.element(page.getByText('Open in new tab')).toBeVisible();
	await closeSheet();
	await press('Navigate Up');
	await press('Navigate Up');
	const cover = 'cover(Welcome buttons(Buy Ask))';

	await insert('Columns');
	await choose('25 / 50 / 25');
	await sheetsGone();
	for (const [index, picture] of ['Dunes', 'Pines', 'Lemons'].entries()) {
		await userEvent.click(page.getByTestId('empty-container').first());
		await append();
		await pick('Image');
		await pickPicture(picture);
		await expect
			.poll(async () => (await readHtml()).match(/<figure[^>]*><img [^>]*src/g))
			.toHaveLength(index + 1);
		await sheetsGone();
	}
	await press('Navigate Up');
	await press('Navigate Up');
	const columns = 'columns(25%(image) 50%(image) 25%(image))';
	await expect.poll(read).toBe(`${cover} ${columns}`);

	await userEvent.click(page.getByTestId('add-block-button'));
	await choose('Synced patterns');
	await choose('Opening hours');
	await sheetsGone();

	await insert('Group');
	await sheetsGone();
	await press('Open Settings');
	await choose('Background');
	await userEvent.click(page.getByTestId('#f78da7'));
	await press('Go back');
	await closeSheet();
	await expect.poll(readHtml).toContain('vt-block-group has-pale-pink-background-color');
	await append();
	await pick('Paragraph');
	await write('Hello');
	const built = `${cover} ${columns} block group(Hello)`;
	await expect.poll(read).toBe(built);

	await press('Navigate Up');
	const finger = await touch(pointOn(page.getByText('Hello').element()));
	await expect.element(page.getByTestId('draggable-chip')).toBeVisible();
	await finger.moveTo({ x: 100, y: 5 });
	await expect.element(page.getByTestId('post-title')).toBeInViewport();
	await finger.lift();
	const rearranged = `group(Hello) ${cover} ${columns} block`;
	await expect.poll(read).toBe(rearranged);

	host.emit('onUndoPressed');
	await expect.poll(read).toBe(built);
	const whole = await readHtml();
	const STEPS = 50;
	for (let step = 0; step < STEPS; step++) host.emit('onUndoPressed');
	await expect.poll(read).toBe('');
	for (let step = 0; step < STEPS; step++) host.emit('onRedoPressed');
	await expect.poll(read).toBe(rearranged);
	host.emit('onUndoPressed');
	await expect.poll(readHtml).toBe(whole);
});

const text = (content: string) => createBlock('core/paragraph', { content });
const row = (...labels: string[]) =>
	createBlock(
		'core/buttons',
		{},
		labels.map((label) => createBlock('core/button', { text: label })),
	);

test('buttons are joined and removed by Backspace, the last one with its row', async () => {
	const { host, read } = await open();
	host.emit('updateHtml', { html: serialize([text('Before'), row('A', 'Z', 'Q')]) });
	await tapAfter('Q');
	await userEvent.keyboard('{Backspace}{Backspace}');
	await expect.poll(read).toBe('Before buttons(A Z)');
	await tapAfter('Z');
	await userEvent.keyboard('{Home}{Backspace}');
	await expect.poll(read).toBe('Before buttons(AZ)');
	await userEvent.keyboard('{Home}{Backspace}');
	expect(await read()).toBe('Before buttons(AZ)');
	await userEvent.keyboard('{End}{Backspace}{Backspace}{Backspace}');
	await expect.poll(read).toBe('Before');
});

test('a background is drawn by the container that has it, and by nothing inside', async () => {
	const { host } = await open();
	const colored = (name: string, background: string, ...blocks: Block[]) =>
		createBlock(name, { style: { color: { background } } }, blocks);
	const cover = createBlock('core/cover', { customOverlayColor: '#000009' }, [
		createBlock('core/group', {}, [text('Covered')]),
	]);
	const form = createBlock('core/search', { buttonText: 'Go' });
	const columns = createBlock('core/columns', {}, [
		colored('core/column', '#000002', text('Beside')),
	]);
	host.emit('updateHtml', {
		html: serialize([colored('core/group', '#000001', cover, form), columns]),
	});
	for (const words of ['Covered', 'Go', 'Beside']) {
		await expect.element(page.getByText(words, { exact: true })).toBeInTheDocument();
	}
	const countAround = (words: string, color: string) => {
		let count = 0;
		for (let at = page.getByText(words, { exact: true }).query(); at; at = at.parentElement) {
			if (getComputedStyle(at).backgroundColor === color) count++;
		}
		return count;
	};
	expect([
		countAround('Covered', 'rgb(0, 0, 1)'),
		countAround('Go', 'rgb(0, 0, 1)'),
		countAround('Beside', 'rgb(0, 0, 2)'),
	]).toEqual([1, 1, 1]);
});

test('containers change nothing by being shown, and a key stroke draws none of them', async () => {
	const drawn = new Set<string>();
	const views = {
		'core/column': ColumnEdit,
		'core/columns': ColumnsEdit,
		'core/group': GroupEdit,
		'core/paragraph': ParagraphEdit,
	} as Record<string, (props: never) => ReactNode>;
	addFilter('blocks.registerBlockType', 'test/drawn', (type: BlockType, name: string) => {
		// Called as a function instead of rendered, so that renderings caused by the view's own hooks are
		// counted too.
		const edit = (props: { clientId: string }) => (
			drawn.add(props.clientId),
			views[name]!(props as never)
		);
		return name in views ? { ...type, edit } : type;
	});
	onTestFinished(() => void removeFilter('blocks.registerBlockType', 'test/drawn'));
	const box = (name: string, comment: string, inside: string, classes = '') =>
		`<!-- vt:${name} ${comment}--><div class="vt-block-${name}${classes}">${inside}</div><!-- /vt:${name} -->`;
	const column = (content: string) =>
		box('column', '', `<!-- vt:paragraph --><p>${content}</p><!-- /vt:paragraph -->`);
	const html = box(
		'group',
		'',
		box(
			'columns',
			'{"verticalAlignment":"bottom"} ',
			column('One') + column('Two'),
			' are-vertically-aligned-bottom',
		) +
			box('columns', '', '') +
			box('buttons', '', ''),
	);
	const { host } = await open(html);
	await expect.element(page.getByText('Add text…').first()).toBeInTheDocument();
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });

	await tapAfter('One');
	await userEvent.keyboard('a');
	drawn.clear();
	await userEvent.keyboard(' and so many words that they need more than one line of the phone');
	// At most the paragraph itself is rendered, when the typing pauses.
	expect(drawn.size).toBeLessThanOrEqual(1);
});
