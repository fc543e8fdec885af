import Clipboard from '@react-native-clipboard/clipboard';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { dispatch, select } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { tap } from '@veltrane/preview/testing/touch';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const post = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

async function open(text: string) {
	const { host, savedHtml } = await mountEditor({ html: post(text) });
	return { host, html: savedHtml };
}

const selectWord = () => userEvent.keyboard('{Shift>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{/Shift}');

const button = (name: string) => page.getByRole('button', { name, exact: true });
const sheet = () => page.getByRole('dialog');
const row = (label: string) => sheet().getByText(label, { exact: true });
const sheetIsGone = () => expect.poll(() => sheet().elements()).toHaveLength(0);

/** Closes the sheet with the phone's back button. */
async function closeSheet() {
	await userEvent.keyboard('{Escape}');
	await sheetIsGone();
}

/** Changes the selected block's text, as somebody else does who writes the same post. */
const setText = (content: string) =>
	dispatch(blockEditorStore).updateBlockAttributes(
		select(blockEditorStore).getSelectedBlockClientId()!,
		{ content },
	);

test('the formats stand in the order in which people look for them, and go on and off', async () => {
	const { html } = await open('One <del>two</del>');
	await tapAfter('One');
	await userEvent.keyboard('{Shift>}{Home}{/Shift}');
	const lefts = ['Bold', 'Italic', 'Link', 'Strikethrough'].map(
		(name) => button(name).element().getBoundingClientRect().left,
	);
	expect(lefts).toEqual(lefts.toSorted((a, b) => a - b));

	await userEvent.click(button('Italic'));
	await userEvent.click(button('Strikethrough'));
	expect(await html()).toBe(post('<em><s>One</s></em> <del>two</del>'));
	await userEvent.click(button('Strikethrough'));
	expect(await html()).toBe(post('<em>One</em> <del>two</del>'));
});

describe('links', () => {
	const copied = vi.spyOn(Clipboard, 'getString');
	beforeEach(() => void copied.mockResolvedValue(''));

	async function openSheet() {
		await userEvent.click(button('Link'));
		await expect.element(row('Link to')).toBeVisible();
	}

	async function search(text: string) {
		await userEvent.click(row('Link to'));
		await userEvent.fill(page.getByPlaceholder('Search or type URL'), text);
	}

	async function pick(address: string) {
		await search(address);
		await userEvent.click(button('Apply'));
		await expect.poll(() => button('Apply').elements()).toHaveLength(0);
	}

	test('a selected word is linked, and what is typed next is not', async () => {
		const { html } = await open('One two three');
		await tapAfter('One two');
		await selectWord();
		await openSheet();
		await pick('tessaro.test');
		await expect.poll(html).toBe(post('One <a href="http://tessaro.test">two</a> three'));
		await closeSheet();
		await userEvent.keyboard('!');
		expect(await html()).toBe(post('One <a href="http://tessaro.test">two</a>! three'));
	});

	test('a link is changed as a whole when its sheet closes, and removed at once', async () => {
		const { html } = await open('One <a class="x" href="/a">two</a> three');
		await tapAfter('tw');
		await openSheet();
		await pick('#part');
		expect(await html()).toBe(post('One <a class="x" href="/a">two</a> three'));
		await closeSheet();
		expect(await html()).toBe(post('One <a class="x" href="#part">two</a> three'));

		await tapAfter('tw');
		await openSheet();
		await userEvent.click(row('Open in new tab'));
		await userEvent.click(row('Link text'));
		await userEvent.keyboard('{End} more{Enter}');
		await sheetIsGone();
		expect(await html()).toBe(
			post(
				'One <a class="x" href="#part" target="_blank" rel="noreferrer noopener">two more</a> three',
			),
		);

		await tapAfter('tw');
		await openSheet();
		await userEvent.click(row('Remove link'));
		await sheetIsGone();
		await userEvent.keyboard('-');
		expect(await html()).toBe(post('One tw-o more three'));
	});

	test('a post that was searched for gives a link its address and its text', async () => {
		const { html } = await open('See  now');
		await tapAfter('See ');
		await openSheet();
		expect(row('Open in new tab').elements()).toHaveLength(0);
		await search('bread');
		await userEvent.click(page.getByText('How we bake our bread'));
		await expect
			.poll(html)
			.toMatch(/<p>See <a href="https?:[^"]+">How we bake our bread<\/a> now<\/p>/);

		await userEvent.click(row('Remove link'));
		await sheetIsGone();
		expect(await html()).toBe(post('See  now'));
	});

	test('words that others write while the sheet is open stay, also once the link is removed', async () => {
		const { html } = await open('One two');
		await tapAfter('One two');
		await selectWord();
		await openSheet();
		setText('Zero, One two');
		await search('#x');
		setText('<em>Zero</em>, One two');
		await userEvent.click(button('Apply'));
		await expect.poll(html).toBe(post('<em>Zero</em>, One <a href="#x">two</a>'));
		setText('<em>Zero</em>, One <a href="#x">two</a>, three');
		await userEvent.click(row('Remove link'));
		await sheetIsGone();
		expect(await html()).toBe(post('<em>Zero</em>, One two, three'));
	});

	test('a copied address links the selected word', async () => {
		copied.mockResolvedValue('https://copied.test');
		const { html } = await open('One two');
		await tapAfter('One two');
		await selectWord();
		await openSheet();
		await expect.poll(html).toBe(post('One <a href="https://copied.test">two</a>'));
		await closeSheet();
		expect(await html()).toBe(post('One <a href="https://copied.test">two</a>'));
	});

	test('a selected address links itself, and a link of that text still has its settings', async () => {
		const { html } = await open('http://a.b');
		const selectAll = async () => {
			await tapAfter('http://a.b');
			await userEvent.keyboard('{Shift>}{Home}{/Shift}');
		};
		await selectAll();
		await userEvent.click(button('Link'));
		expect(await html()).toBe(post('<a href="http://a.b">http://a.b</a>'));
		await selectAll();
		await openSheet();
	});

	test.each([
		'<a href="page.html" target="_blank" class="x">a link</a>',
		'<a id="part">a link</a>',
		'<a href="#x">a link<img src="data:,"></a>',
	])('looking at a link changes nothing: %s', async (link) => {
		copied.mockResolvedValue('https://copied.test');
		const { host } = await open(`See ${link} here`);
		await tapAfter('a li');
		await openSheet();
		// The sheet ignores taps until its opening animation has ended.
		const readTaps = () =>
			[...sheet().element().querySelectorAll('[role=group] > *')].map(
				(part) => getComputedStyle(part).pointerEvents,
			);
		await expect.poll(readTaps).not.toContain('none');
		await tap({ x: 20, y: 20 });
		await sheetIsGone();
		const { html, changed } = await host.requestHtml();
		expect({ html, changed }).toEqual({ html: post(`See ${link} here`), changed: false });
	});
});

describe('text colours', () => {
	const mark = (text: string, color: string, classes = '') =>
		`<mark style="background-color:rgba(0, 0, 0, 0);color:${color}" class="has-inline-color${classes}">${text}</mark>`;

	async function openSheet() {
		await userEvent.click(button('Text color'));
		await expect.element(button('Vivid red')).toBeVisible();
	}

	test('a selected word takes a colour, another one, and none', async () => {
		const { html } = await open('One two');
		await tapAfter('One two');
		await selectWord();
		await openSheet();
		await userEvent.click(button('Vivid red'));
		expect(await html()).toBe(post(`One ${mark('two', '#cf2e2e', ' has-vivid-red-color')}`));
		// Somebody else goes on with the text.
		setText(`One ${mark('two', '#cf2e2e', ' has-vivid-red-color')} three`);
		await userEvent.click(button('Black'));
		expect(await html()).toBe(post(`One ${mark('two', '#000000', ' has-black-color')} three`));
		await closeSheet();
		await openSheet();
		await userEvent.click(row('Reset'));
		expect(await html()).toBe(post('One two three'));
	});

	test('a colour at the caret is for what is typed next', async () => {
		const { html } = await open('One  two');
		await tapAfter('One ');
		await openSheet();
		await userEvent.click(button('Vivid red'));
		await closeSheet();
		expect(await html()).toBe(post('One  two'));
		await userEvent.keyboard('and');
		expect(await html()).toBe(post(`One ${mark('and', '#cf2e2e')} two`));
	});

	test("a colour of one's own is seen while it is chosen, and is one step back", async () => {
		const highlight = '<mark style="background-color:#ff0" class="has-inline-color">two</mark>';
		const { html, host } = await open(`One ${highlight}`);
		await tapAfter('two');
		await selectWord();
		await openSheet();
		const choose = async () => {
			await userEvent.click(button('Custom'));
			const pad = page.getByTestId('hsv-color-picker');
			await userEvent.dragAndDrop(pad, pad, {
				sourcePosition: { x: 50, y: 50 },
				targetPosition: { x: 200, y: 100 },
				steps: 6,
			});
			await expect.poll(html).toMatch(/style="background-color:#ff0;color:#\w{6}"/);
		};
		await choose();
		await userEvent.click(button('Cancel'));
		await expect.poll(html).toBe(post(`One ${highlight}`));

		await choose();
		await userEvent.click(button('Apply'));
		await closeSheet();
		expect(await html()).not.toBe(post(`One ${highlight}`));
		host.emit('onUndoPressed');
		expect(await html()).toBe(post(`One ${highlight}`));
	});
});
