import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { compose } from '@veltrane/preview/testing/keyboard';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const post = (...texts: string[]) => texts.map(paragraph).join('\n\n');

async function open(options: MountOptions) {
	const editor = await mountEditor({ title: 'Title', ...options });
	await expect.poll(() => editor.host.state.unsupportedBlocks).toBeDefined();
	const handOver = async () => {
		const { html, title, changed } = await editor.host.requestHtml();
		return { html, title, changed };
	};
	return { ...editor, handOver };
}

test('what is typed, split, joined and taken back is what the host gets', async () => {
	const { host, handOver } = await open({ html: post('One two', 'Three') });
	expect(await handOver()).toEqual({
		html: post('One two', 'Three'),
		title: 'Title',
		changed: false,
	});

	await tapAfter('One');
	await userEvent.keyboard('!{Enter}And');
	expect(await handOver()).toEqual({
		html: post('One!', 'And two', 'Three'),
		title: 'Title',
		changed: true,
	});
	expect((await handOver()).changed).toBe(false);

	await tapAfter('Thr');
	await userEvent.keyboard('{Home}{Backspace}; {End}.');
	expect((await handOver()).html).toBe(post('One!', 'And two; Three.'));

	await expect.poll(() => host.state.canUndo).toBe(true);
	const seen: string[] = [];
	for (let html = ''; html !== post('One two', 'Three') && seen.length < 9; seen.push(html)) {
		host.emit('onUndoPressed');
		html = (await handOver()).html;
	}
	expect(seen).toContain(post('One!', 'And two', 'Three'));
	expect(seen.at(-1)).toBe(post('One two', 'Three'));
	await expect.poll(() => host.state.canUndo).toBe(false);
	seen.forEach(() => host.emit('onRedoPressed'));
	expect((await handOver()).html).toBe(post('One!', 'And two; Three.'));
});

test('bold goes over a selection, and composed characters stay whole', async () => {
	const { handOver } = await open({ html: post('One two') });
	await tapAfter('One two');
	await userEvent.keyboard('{Shift>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{/Shift}');
	await userEvent.click(page.getByLabelText('Bold'));
	expect((await handOver()).html).toBe(post('One <strong>two</strong>'));
	await tapAfter('One');
	await compose('に', 'にほ', '日本');
	expect((await handOver()).html).toBe(post('One日本 <strong>two</strong>'));
});

test('the title is written, and Enter in it begins the post', async () => {
	const { handOver, host } = await open({ html: post('One'), title: '' });
	host.emit('setFocusOnTitle');
	await expect.poll(() => document.activeElement?.getAttribute('contenteditable')).toBe('true');
	await userEvent.keyboard('Tea & bread{Enter}First');
	expect(await handOver()).toEqual({
		html: post('First', 'One'),
		title: 'Tea &amp; bread',
		changed: true,
	});
});

test('the host may change the post while it is written', async () => {
	const { handOver, host, requests } = await open({ html: post('One', 'Two') });
	await tapAfter('One');
	await userEvent.keyboard('!');
	host.emit('setTitle', { title: 'New' });
	await userEvent.keyboard('?');
	expect(await handOver()).toEqual({ html: post('One!?', 'Two'), title: 'New', changed: true });
	await expect.poll(() => requests('editorDidAutosave').length).toBeGreaterThan(0);

	host.emit('onContentUpdate', { content: 'Three\n\nFour' });
	await userEvent.keyboard('.');
	expect((await handOver()).html).toBe(post('One!?.', 'Two', 'Three', 'Four'));

	host.emit('updateHtml', { html: post('All new') });
	await expect.element(page.getByText('All new')).toBeVisible();
	expect((await handOver()).html).toBe(post('All new'));

	host.emit('showNotice', { message: 'Uploaded' });
	await expect.element(page.getByText('Uploaded')).toBeVisible();
});

test('the post can be edited as HTML', async () => {
	const { handOver, host } = await open({ html: post('One') });
	host.emit('toggleHTMLMode');
	const field = page.getByLabelText('html-view-content');
	await expect.element(field).toHaveValue(post('One'));
	await userEvent.fill(field, post('Typed'));
	expect((await handOver()).html).toBe(post('Typed'));
	host.emit('toggleHTMLMode');
	await expect.element(page.getByText('Typed')).toBeVisible();
	await tapAfter('Typed');
	await userEvent.keyboard('!');
	expect((await handOver()).html).toBe(post('Typed!'));
});

test('a second mount shows and gives back its own post', async () => {
	const first = await open({ html: post('First') });
	await tapAfter('First');
	await userEvent.keyboard('!');
	first.close();
	const second = await open({ html: post('Second'), title: 'Other' });
	await expect.element(page.getByText('Second')).toBeVisible();
	expect(second.host.state.canUndo).toBe(false);
	expect(await second.handOver()).toEqual({ html: post('Second'), title: 'Other', changed: false });
});
