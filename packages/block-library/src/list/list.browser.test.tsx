import { store } from '@veltrane/block-editor/store';
import { createBlock } from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { paste } from '@veltrane/preview/testing/paste';
import { tapAfter } from '@veltrane/preview/testing/tap';
import type { ComponentType } from 'react';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const item = (content: string): string =>
	`<!-- vt:list-item -->\n<li>${content}</li>\n<!-- /vt:list-item -->`;

/** Returns the markup of a list, which can be a post or a part of an item. */
const list = (...items: string[]): string =>
	`<!-- vt:list -->\n<ul class="vt-block-list">${items.map(item).join('\n\n')}</ul>\n<!-- /vt:list -->`;

/** Returns a post's markup without comments, classes, closing tags of texts and white space between blocks. */
const outline = (html: string): string =>
	html.replace(/<!--.*?-->|\n| class="[^"]*"/g, '').replace(/<\/(li|p)>/g, '');

async function open(html: string) {
	const editor = await mountEditor({ html });
	const read = async () => outline(await editor.savedHtml());
	return { ...editor, read };
}

test('a list is typed, left with two Enters, indented, joined and taken back', async () => {
	const { host, read } = await open(list('One'));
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

	// On a slow machine, the typed text is divided into more undo steps. So the test undoes more often than a
	// fast machine needs.
	const undone = new Set<string>();
	for (let step = 0; step < 9; step++) {
		host.emit('onUndoPressed');
		undone.add(await read());
	}
	expect([...undone]).toEqual(
		expect.arrayContaining([
			'<ul><li>One<li>Two<li>Three!</ul><p>After',
			'<ul><li>One<li>Two<ul><li>Three!</ul></ul><p>After',
			'<ul><li>One<li>Two<li>Three</ul><p>After',
		]),
	);
});

test('Enter and Delete keep what stands below an item', async () => {
	const { read } = await open(list(`One two${list('Below')}`, 'Last'));
	await tapAfter('One');
	await userEvent.keyboard('{Enter}');
	expect(await read()).toBe('<ul><li>One<li> two<ul><li>Below</ul><li>Last</ul>');
	await userEvent.keyboard('{Home}{Enter}');
	expect(await read()).toBe('<ul><li>One<li><li> two<ul><li>Below</ul><li>Last</ul>');
	await userEvent.keyboard('{End}{Delete}');
	expect(await read()).toBe('<ul><li>One<li><li> two<li>Below<li>Last</ul>');
	await userEvent.keyboard('{Delete}');
	expect(await read()).toBe('<ul><li>One<li><li> twoBelow<li>Last</ul>');
});

test('Backspace joins a text with the list before it, and takes the first item out of one', async () => {
	const after = '<!-- vt:paragraph -->\n<p>After</p>\n<!-- /vt:paragraph -->';
	const { read } = await open(`${list('One')}\n\n${after}\n\n${list('Two')}`);
	await tapAfter('After');
	await userEvent.keyboard('{Home}{Backspace}');
	expect(await read()).toBe('<ul><li>One<li>After<li>Two</ul>');
	await tapAfter('One');
	await userEvent.keyboard('{Home}{Backspace}!');
	expect(await read()).toBe('<p>!One<ul><li>After<li>Two</ul>');
});

const pastedList = { html: '<ul><li>a</li><li>b<ul><li>c</li></ul></li></ul>' };

test.each([
	[
		'a list within a text',
		'',
		pastedList,
		'<li>One<li>a<li>b!<ul><li>c</ul><li> two<ul><li>Below</ul>',
	],
	[
		'paragraphs at its end',
		'{End}',
		{ text: 'a\n\nb\nc' },
		'<li>One two<li>a<li>b<li>c!<ul><li>Below</ul>',
	],
	[
		'a list into an empty item',
		'{End}{Enter}',
		pastedList,
		'<li>One two<li>a<li>b!<ul><li>c</ul><ul><li>Below</ul>',
	],
])('pasting %s makes items, and keeps what stands below', async (_case, keys, pasted, items) => {
	const { read } = await open(list(`One two${list('Below')}`));
	await tapAfter('One');
	await userEvent.keyboard(keys || '{ArrowRight}{ArrowLeft}');
	paste(pasted);
	await userEvent.keyboard('!');
	expect(await read()).toBe(`<ul>${items}</ul>`);
});

test.each([
	[
		'a list with another in it',
		'<ul><li>a<ul><li>b</li></ul></li></ul>',
		'<ul><li>a<ul><li>b!</ul></ul>',
	],
	['a quote', '<blockquote><p>a</p><p>b</p></blockquote>', '<blockquote><p>a<p>b!</blockquote>'],
])('one writes on behind %s that was pasted last', async (_case, html, end) => {
	const { read } = await open('<!-- vt:paragraph -->\n<p>One two</p>\n<!-- /vt:paragraph -->');
	await tapAfter('One');
	paste({ html: `<p>First</p>${html}` });
	await expect.poll(() => document.activeElement?.textContent).toBe('b');
	await userEvent.keyboard('!');
	expect(await read()).toBe(`<p>One<p>First${end}<p> two`);
});

test.each([
	['alone cuts no line', '', '<li>Below</ul></ul><figure>'],
	['among texts', '<p>a</p>', '<li>Be<li>a<li>low</ul></ul><figure>'],
])('a pasted picture %s, follows the list, and is undone at once', async (_case, text, end) => {
	const { host, read } = await open(list(`One${list('Below')}`));
	const before = await read();
	await tapAfter('Be');
	paste({ html: `${text}<img src="https://tessaro.example/tide.jpg">` });
	expect(await read()).toContain(
		`<ul><li>One<ul>${end}<img src="https://tessaro.example/tide.jpg"`,
	);
	host.emit('onUndoPressed');
	expect(await read()).toBe(before);
});

test('numbers have one column, and nested lines begin under the text', async () => {
	const numbered = (html: string) =>
		html
			.replace('vt:list -->\n<ul', 'vt:list {"ordered":true,"start":9} -->\n<ol start="9"')
			.replace(/ul(>\n<!-- \/vt:list -->)$/, 'ol$1');
	await open(numbered(list('Nine', `Ten${numbered(list('Below'))}`)));
	const box = (text: string, index = 0) =>
		page.getByText(text, { exact: true }).nth(index).element().getBoundingClientRect();
	expect(box('Nine').left).toBe(box('Ten').left);
	expect(box('9.').right).toBe(box('10.').right);
	expect(box('Ten').left - box('10.').right).toBeGreaterThan(5);
	expect(box('9.', 1).left).toBeGreaterThanOrEqual(box('Ten').left);
});

test('the breadcrumb leaves free the line that is tapped under it', async () => {
	await open(list(...Array.from({ length: 40 }, (_, index) => `Line ${index}.`)));
	const line = page.getByText('Line 5.', { exact: true }).element();
	const rows = page.getByLabelText('block-list').element();
	rows.scrollTop += line.getBoundingClientRect().top - rows.getBoundingClientRect().top - 16;
	await tapAfter('Line 5.');
	const up = page.getByLabelText('Navigate Up');
	await expect.element(up).toBeVisible();
	await expect
		.poll(() => line.getBoundingClientRect().top - up.element().getBoundingClientRect().bottom)
		.toBeGreaterThan(0);
});

test('a line is never moved deeper than lines are drawn', async () => {
	const nest = (depth: number): string =>
		depth === 1 ? list('One', 'Two') : list(`${depth}`, `x${nest(depth - 1)}`);
	await open(nest(5));
	await tapAfter('5');
	await userEvent.keyboard('{End}{Enter}');
	await expect.element(page.getByLabelText('Indent')).toBeEnabled();
	await tapAfter('Two');
	await expect.element(page.getByLabelText('Indent')).toBeDisabled();
});

test('a list is numbered as its settings say', async () => {
	const { host } = await open(list('One', 'Two'));
	await tapAfter('One');
	await userEvent.click(page.getByLabelText('Navigate Up'));
	await userEvent.click(page.getByLabelText('Ordered', { exact: true }));
	await userEvent.click(page.getByLabelText('Open Settings'));
	await userEvent.click(page.getByText('Numbering style'));
	await userEvent.click(page.getByText('Lowercase letters'));
	await userEvent.click(page.getByText('Reverse list numbering'));
	await userEvent.click(page.getByText('Start value'));
	await userEvent.keyboard('-5');
	const { html } = await host.requestHtml();
	expect(html).toContain('<ol reversed start="-5" style="list-style-type:lower-alpha"');
	await expect.element(page.getByText('-4.', { exact: true })).toBeInTheDocument();
});

test('a list that is made with its items as markup shows them as any other', async () => {
	const { read } = await open(list('One'));
	dispatch(store).insertBlocks(createBlock('core/list', { values: '<li>Two</li>' }));
	await tapAfter('Two');
	await userEvent.keyboard('!');
	expect(await read()).toBe('<ul><li>One</ul><ul><li>Two!</ul>');
});

test('in a long list, typing and Enter draw nothing but their own lines', async () => {
	const drawn = new Set<string>();
	addFilter('editor.BlockEdit', 'test/drawn', (BlockEdit: ComponentType<{ clientId: string }>) => {
		return function Counted(props: { clientId: string }) {
			drawn.add(props.clientId);
			return <BlockEdit {...props} />;
		};
	});
	onTestFinished(() => void removeFilter('editor.BlockEdit', 'test/drawn'));
	await open(list(...Array.from({ length: 40 }, (_, index) => `Line ${index}.`)));
	await tapAfter('Line 2.');
	await userEvent.keyboard('a');
	drawn.clear();
	await userEvent.keyboard('bc');
	// At most this item is rendered, when the typing pauses.
	expect(drawn.size).toBeLessThanOrEqual(1);
	await userEvent.keyboard('{Enter}d{Enter}');
	// Only the item itself, the two new ones and the list are rendered.
	expect(drawn.size).toBeLessThanOrEqual(4);
});
