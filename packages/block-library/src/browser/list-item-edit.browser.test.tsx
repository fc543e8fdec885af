import { store } from '@veltrane/block-editor/store';
import { block, postOf } from '@veltrane/blocks/testing/markup';
import { select } from '@veltrane/data';
import { addAction } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { registerBrowserBlocks } from '.';

addAction('native.post-register-core-blocks', 'test/list-item', registerBrowserBlocks);

test('a browser’s keys move an item between the levels', async () => {
	const items = postOf(...['One', 'Two'].map((text) => block('list-item', `<li>${text}</li>`)));
	const { savedHtml } = await mountEditor({
		html: block('list', `<ul class="vt-block-list">${items}</ul>`),
	});
	const read = async () => (await savedHtml()).replace(/<!--.*?-->|\n| class="[^"]*"|<\/li>/g, '');
	const caret = () => select(store).getSelectionStart().offset;
	await tapAfter('Two');
	await expect.poll(caret).toBe(3);
	await userEvent.keyboard('{Home}');
	await expect.poll(caret).toBe(0);
	await userEvent.keyboard('{Tab}');
	await expect.poll(read).toBe('<ul><li>One<ul><li>Two</ul></ul>');
	await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
	await expect.poll(read).toBe('<ul><li>One<li>Two</ul>');
	await userEvent.keyboard(' {End} {Enter}Three');
	await expect.poll(read).toBe('<ul><li>One<ul><li>Two <li>Three</ul></ul>');
});
