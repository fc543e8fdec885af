import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { paste } from '@veltrane/preview/testing/paste';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

/** A post of one list; an item may hold more of them. */
const list = (...items: string[]): string =>
	`<!-- vt:list -->\n<ul class="vt-block-list">${items.map((item) => `<!-- vt:list-item -->\n<li>${item}</li>\n<!-- /vt:list-item -->`).join('\n\n')}</ul>\n<!-- /vt:list -->`;

/** What a post says, without delimiters, classes and the white space between blocks. */
const outline = (html: string): string =>
	html.replace(/<!--.*?-->|\n| class="[^"]*"/g, '').replace(/<\/(li|p)>/g, '');

async function open(options: MountOptions) {
	const editor = await mountEditor(options);
	await expect.poll(() => editor.host.state.unsupportedBlocks).toBeDefined();
	const read = async () => outline((await editor.host.requestHtml()).html);
	return { ...editor, read };
}

test('a list is typed, left with two Enters, indented, joined and taken back', async () => {
	const { host, read } = await open({ html: list('One') });
	await tapAfter('One');
	await userEvent.keyboard('{Enter}Two{Enter}Three{Enter}{Enter}After');
	expect(await read()).toBe('<ul><li>One<li>Two<li>Three</ul><p>After');

	await tapAfter('Three');
	await userEvent.click(page.getByLabelText('Indent'));
	await userEvent.keyboard('!');
	expect(await read()).toBe('<ul><li>One<li>Two<ul><li>Three!</ul></ul><p>After');
	await userEvent.keyboard('{Home}{Backspace}');
	expect(await read()).toBe('<ul><li>One<li>Two<li>Three!</ul><p>After');
	await userEvent.keyboard('{Backspace}, ');
	expect(await read()).toBe('<ul><li>One<li>Two, Three!</ul><p>After');

	host.emit('onUndoPressed');
	host.emit('onUndoPressed');
	expect(await read()).toBe('<ul><li>One<li>Two<li>Three!</ul><p>After');
	host.emit('onUndoPressed');
	expect(await read()).toBe('<ul><li>One<li>Two<ul><li>Three!</ul></ul><p>After');
});
