import { paragraphs } from '@veltrane/blocks/testing/markup';
import { registerBlockType, unregisterBlockType } from '@veltrane/blocks';
import { setClipboard } from '@veltrane/components';
import { type MountOptions, mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { holdUntil } from '@veltrane/preview/testing/touch';
import { AccessibilityInfo } from 'react-native';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { InnerBlocks } from '../index';

const heading = (text = '') =>
	`<!-- vt:heading -->\n<h2 class="vt-block-heading">${text}</h2>\n<!-- /vt:heading -->`;
const post = (...blocks: string[]) => blocks.join('\n\n');

const SAMPLE = 'test/sample';
const BOX = 'test/box';

beforeAll(() => {
	const common = { apiVersion: 3, category: 'text', attributes: {} };
	registerBlockType(
		{ ...common, name: SAMPLE, title: 'Sample' },
		{ edit: () => null, save: () => null },
	);
	registerBlockType(
		{ ...common, name: BOX, title: 'Box' },
		{
			edit: () => <InnerBlocks renderAppender={InnerBlocks.ButtonBlockAppender} />,
			save: () => <InnerBlocks.Content />,
		},
	);
});

afterAll(() => {
	unregisterBlockType(SAMPLE);
	unregisterBlockType(BOX);
});

async function open(options: MountOptions) {
	const editor = await mountEditor({ title: 'Title', ...options });
	await expect.element(page.getByTestId('add-block-button')).toBeVisible();
	const read = async () => {
		const { html, changed } = await editor.host.requestHtml();
		return [html, changed];
	};
	return { ...editor, read };
}

const openMenu = () => userEvent.click(page.getByTestId('add-block-button'));
const tile = (name: string) => page.getByRole('button', { name, exact: true });
const menuIsGone = () => expect.element(page.getByTestId('bottom-sheet')).not.toBeInTheDocument();
const choose = async (name: string) => {
	await userEvent.click(tile(name));
	await menuIsGone();
};

test('a block is searched for and goes after the selected one; undo takes it back', async () => {
	const { read, host } = await open({ html: post(paragraphs('One'), paragraphs('Two')) });
	await tapAfter('One');
	await openMenu();
	await expect.element(page.getByText('ADD BLOCK HERE')).toBeVisible();
	await userEvent.type(page.getByPlaceholder('Search blocks'), 'headin');
	await expect.element(tile('Paragraph block')).not.toBeInTheDocument();
	await userEvent.dblClick(tile('Heading block'));
	await menuIsGone();
	await userEvent.keyboard('New');
	expect(await read()).toEqual([post(paragraphs('One'), heading('New'), paragraphs('Two')), true]);
	while (host.state.canUndo) {
		host.emit('onUndoPressed');
		await read();
	}
	expect((await read())[0]).toBe(post(paragraphs('One'), paragraphs('Two')));
});

test('an empty text gives way to what is chosen, and stays when nothing is', async () => {
	const html = post(paragraphs(''));
	const { read, host } = await open({ html });
	await userEvent.click(page.getByLabelText(/Paragraph Block/));
	await openMenu();
	await expect.element(page.getByText('ADD BLOCK HERE')).toBeVisible();
	expect(await read()).toEqual([html, false]);
	await userEvent.keyboard('{Escape}');
	await menuIsGone();
	expect(await read()).toEqual([html, false]);
	await userEvent.keyboard('a');
	expect(await read()).toEqual([post(paragraphs('a')), true]);
	await userEvent.keyboard('{Backspace}');

	await openMenu();
	await choose('Heading block');
	expect(await read()).toEqual([post(heading()), true]);
	host.emit('onUndoPressed');
	expect(await read()).toEqual([html, true]);
});

test.each([
	['Add Block Before', ['One', 'new', 'Two', 'Three']],
	['Add To End', ['One', 'Two', 'Three', 'new']],
])('a long press offers other places: %s', async (place, expected) => {
	const { read } = await open({
		html: post(...['One', 'Two', 'Three'].map((text) => paragraphs(text))),
		platform: 'ios',
	});
	await tapAfter('Two');
	await holdUntil(page.getByTestId('add-block-button').element(), () =>
		expect.element(page.getByText(place)).toBeVisible(),
	);
	await userEvent.click(page.getByText(place));
	await choose('Heading block');
	const blocks = expected.map((text) => (text === 'new' ? heading() : paragraphs(text)));
	expect((await read())[0]).toBe(post(...blocks));
});

test('new types of blocks say so, a few times or until they are chosen', async () => {
	const impressions = { [SAMPLE]: 2, 'core/heading': 3 };
	const { requests } = await open({
		host: {
			memory: {
				read: (name) => (name === 'impressions' ? impressions : undefined) as never,
				write() {},
			},
		},
	});
	const told = () =>
		requests('setBlockTypeImpressions').map(([counts]) => Object.values(counts as object));
	await openMenu();
	await expect.element(tile('Sample block, newly available')).toBeVisible();
	await userEvent.keyboard('{Escape}');
	await menuIsGone();
	expect(told()).toEqual([[1, 2]]);
	await openMenu();
	await choose('Heading block, newly available');
	expect(told()).toEqual([
		[1, 2],
		[1, 0],
		[0, 0],
	]);
	await openMenu();
	await choose('Sample block');
	expect(told()).toHaveLength(3);
});

test('the block that was copied last comes first, whole, and again with each choice', async () => {
	const unknown = '<!-- vt:poem {"mood":"blue"} -->\n<p>Oh</p>\n<!-- /vt:poem -->';
	setClipboard(unknown);
	const { read } = await open({ html: paragraphs('One') });
	for (let count = 0; count < 2; count++) {
		await openMenu();
		await choose('Copied block');
	}
	expect((await read())[0]).toBe(post(paragraphs('One'), unknown, unknown));
});

test('a container adds to its own end, whatever is selected', async () => {
	const box = (...blocks: string[]) =>
		`<!-- vt:${BOX} -->\n${post(...blocks)}\n<!-- /vt:${BOX} -->`;
	const { read } = await open({ html: post(box(paragraphs('In')), paragraphs('Out')) });
	await expect.element(page.getByText('In', { exact: true })).toBeVisible();
	await tapAfter('Out');
	for (let count = 0; count < 2; count++) {
		await userEvent.click(page.getByTestId('appender-button'));
		await expect.element(page.getByText('ADD BLOCK HERE')).toBeVisible();
		await choose('Heading block');
	}
	expect((await read())[0]).toBe(
		post(box(paragraphs('In'), heading(), heading()), paragraphs('Out')),
	);
});

test('a screen reader hears that the menu has opened and closed', async () => {
	const isOn = vi.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(true);
	const say = vi.spyOn(AccessibilityInfo, 'announceForAccessibility');
	onTestFinished(() => [isOn, say].forEach((spy) => spy.mockRestore()));
	await open({});
	const said = () => say.mock.calls.flat();
	const opened = 'Scrollable block menu opened. Select a block.';
	await openMenu();
	await expect.poll(said).toEqual([opened]);
	await userEvent.keyboard('{Escape}');
	await expect.poll(said).toEqual([opened, 'Scrollable block menu closed.']);
});
