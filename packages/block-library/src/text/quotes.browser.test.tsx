import { paragraphs } from '@veltrane/blocks/testing/markup';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

async function open(html: string) {
	const editor = await mountEditor({ html });
	/** Returns the post's markup without comments, classes and the white space between blocks. */
	const read = async () => (await editor.savedHtml()).replace(/<!--.*?-->|\n| class="[^"]*"/g, '');
	return { ...editor, read };
}

test('a quote is written, and says who is quoted when that is wanted', async () => {
	const { read } = await open(paragraphs('One'));
	await tapAfter('One');
	await userEvent.keyboard('{Enter}/quote');
	await userEvent.click(page.getByText('Quote', { exact: true }));
	await userEvent.keyboard('Two{Enter}Three');
	expect(await read()).toBe('<p>One</p><blockquote><p>Two</p><p>Three</p></blockquote>');
	await expect.element(page.getByLabelText('Add citation')).not.toBeInTheDocument();

	await userEvent.click(page.getByLabelText('Navigate Up'));
	await userEvent.click(page.getByRole('button', { name: 'Add citation' }));
	await userEvent.keyboard('Me{Enter}After');
	const quote = '<blockquote><p>Two</p><p>Three</p><cite>Me</cite></blockquote>';
	expect(await read()).toBe(`<p>One</p>${quote}<p>After</p>`);

	await tapAfter('Me');
	await userEvent.click(page.getByRole('button', { name: 'Remove citation' }));
	expect(await read()).toBe(`<p>One</p>${quote.replace('<cite>Me</cite>', '')}<p>After</p>`);
	await expect.element(page.getByText('Me', { exact: true })).not.toBeInTheDocument();
});

test('the line for a citation goes when it stays empty', async () => {
	const { read } = await open(
		`<!-- vt:quote -->\n<blockquote class="vt-block-quote">${paragraphs('One')}</blockquote>\n<!-- /vt:quote -->\n\n${paragraphs('Two')}`,
	);
	await tapAfter('One');
	await userEvent.click(page.getByLabelText('Navigate Up'));
	await userEvent.click(page.getByRole('button', { name: 'Add citation' }));
	const line = page.getByRole('textbox', { name: 'Quote citation' });
	await expect.element(line).toHaveFocus();
	await tapAfter('Two');
	await expect.element(line).not.toBeInTheDocument();

	await tapAfter('One');
	await userEvent.keyboard('{Home}{Backspace}');
	expect(await read()).toBe('<p>One</p><p>Two</p>');
});

const quote = (text: string, citation = '') =>
	`<!-- vt:quote {"textAlign":"center"} -->\n<blockquote class="vt-block-quote has-text-align-center">${paragraphs(text)}${citation && `<cite>${citation}</cite>`}</blockquote>\n<!-- /vt:quote -->`;

test.each([
	['its only text', quote('One', 'Me'), '{Home}{Backspace}', '<p>!One</p><p>Me</p>'],
	['its emptied text', quote('One', 'Me'), '{Backspace>4/}', '<p>!</p><p>Me</p>'],
	['one without a citation', quote('One'), '{Home}{Backspace}', '<p>!One</p>'],
	[
		'a pullquote after it',
		`${quote('One')}<!-- vt:pullquote --><figure class="vt-block-pullquote"><blockquote><p>Two</p><cite>Me</cite></blockquote></figure><!-- /vt:pullquote -->`,
		'{Delete}{End}',
		'<blockquote><p>One!</p><p>Two</p><p>Me</p></blockquote>',
	],
])("deleting across a quote's border loses no word: %s", async (_case, html, keys, expected) => {
	const { read } = await open(html);
	await tapAfter('One');
	await userEvent.keyboard(`${keys}!`);
	expect(await read()).toBe(expected);
});

test('a quote keeps its text off its line', async () => {
	await open(quote('One') + paragraphs('Two'));
	const [quoted, plain] = ['One', 'Two'].map(
		(text) => page.getByText(text, { exact: true }).element().getBoundingClientRect().x,
	);
	expect(quoted! - plain!).toBe(20);
});

const pinkQuote = `<!-- vt:quote {"backgroundColor":"pale-pink"} -->\n<blockquote class="vt-block-quote has-pale-pink-background-color has-background">${paragraphs('One')}</blockquote>\n<!-- /vt:quote -->`;

test.each([
	['with a ground of its own', pinkQuote, ''],
	['that says whom it quotes', quote('One', 'Me'), '<cite>Me</cite>'],
])('a quote stays when its only line is removed: one %s', async (_case, html, rest) => {
	const { host, read } = await open(html);
	await tapAfter('One');
	await userEvent.click(page.getByLabelText('Open Block Actions Menu'));
	await userEvent.click(page.getByText('Remove block', { exact: true }));
	await expect.poll(read).toContain(`<p></p>${rest}</blockquote>`);
	// The menu returns the focus to the text when it has closed.
	await expect.poll(() => document.activeElement?.getAttribute('role')).toBe('textbox');
	await userEvent.keyboard('Two');
	await expect.poll(read).toContain(`<p>Two</p>${rest}</blockquote>`);
	for (const text of ['', 'One']) {
		host.emit('onUndoPressed');
		await expect.poll(read).toBe(`<blockquote><p>${text}</p>${rest}</blockquote>`);
	}
});

test('a locked line stays in its quote', async () => {
	const locked = pinkQuote.replace('<!-- vt:paragraph', '$& {"lock":{"remove":true}}');
	const { read } = await open(locked);
	await tapAfter('One');
	await userEvent.click(page.getByLabelText('Open Block Actions Menu'));
	await userEvent.click(page.getByText('Remove block', { exact: true }));
	await expect.element(page.getByTestId('bottom-sheet')).not.toBeInTheDocument();
	expect(await read()).toBe('<blockquote><p>One</p></blockquote>');
});

test('a pullquote is written with lines and a citation', async () => {
	const { read } = await open(paragraphs('One'));
	await tapAfter('One');
	await userEvent.keyboard('{Enter}/pullq');
	await userEvent.click(page.getByText('Pullquote', { exact: true }));
	await userEvent.keyboard('Two{Enter}lines');
	await userEvent.click(page.getByRole('textbox', { name: 'Pullquote citation text' }));
	await userEvent.keyboard('Me{Enter}After');
	expect(await read()).toBe(
		'<p>One</p><figure><blockquote><p>Two<br>lines</p><cite>Me</cite></blockquote></figure><p>After</p>',
	);
});
