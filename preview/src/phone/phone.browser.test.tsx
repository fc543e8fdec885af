import { type Block, getBlockTypes, parse } from '@veltrane/blocks';
import { colors } from '@veltrane/components/style';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';

import { describeTheme } from '../host/site/themes';
import { findPost } from '../posts/posts';
import { mountEditor } from '../testing/mount-editor';
import { tapAfter } from '../testing/tap';

const keyboard = page.getByRole('group', { name: 'Keyboard', exact: true });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const boxOf = (locator: typeof keyboard) => locator.element().getBoundingClientRect();

async function press(...keys: string[]) {
	for (const name of keys)
		await userEvent.click(keyboard.getByRole('button', { name, exact: true }));
}

test.each(['android', 'ios'] as const)(
	'on %s the keyboard writes, stands under the toolbar, and goes with the focus',
	async (platform) => {
		const html = findPost('long-2')!.html;
		const { savedHtml } = await mountEditor({ html, platform, keyboard: 'drawn' });
		await tapAfter('Paragraph 2.');
		await expect.element(button('Hide keyboard')).toBeVisible();
		await expect
			.poll(() =>
				Math.round(boxOf(keyboard).top - boxOf(page.getByTestId('Document tools')).bottom),
			)
			.toBe(0);

		await press('Backspace', 'Enter');
		await expect.poll(() => document.activeElement?.textContent).toMatch(/^.The tide/);
		await press('Shift', 'o', 'k');
		await expect.poll(savedHtml).toMatch(/<p>Paragraph 2<\/p>.*<p>Ok The tide/s);

		await userEvent.click(button('Hide keyboard'));
		await expect.element(keyboard).not.toBeInTheDocument();
		await expect.element(button('Hide keyboard')).not.toBeInTheDocument();
	},
);

test.each(['ios', 'android'] as const)(
	'the post stays where it is when a field in the sheet of a block gets the keyboard on %s',
	async (platform) => {
		const image =
			'<!-- vt:image -->\n<figure class="vt-block-image"><img alt=""/></figure>\n<!-- /vt:image -->';
		const html = `${image}\n\n${findPost('long-9')!.html}`;
		await mountEditor({ html, platform, keyboard: 'drawn' });
		await expect.element(page.getByText('Add image')).toBeVisible();
		const scroll = vi.spyOn(page.getByLabelText('block-list').element(), 'scroll');

		await userEvent.click(page.getByText('Add image'), { force: true });
		await userEvent.click(page.getByText('Insert from URL'));
		await expect.element(keyboard).toBeVisible();
		await press('a');
		await expect.element(page.getByPlaceholder('Type a URL')).toHaveValue('a');
		expect(scroll).not.toHaveBeenCalled();
	},
);

const flatten = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) => [block, ...flatten(block.innerBlocks)]);

test('one post has every block, sound, and takes a theme while it is open', async () => {
	const { html } = findPost('every-block')!;
	const { host } = await mountEditor({ html });
	const heading = page.getByText('Words', { exact: true });
	await expect.element(heading).toBeVisible();

	const blocks = flatten(parse(html));
	expect(blocks.filter(({ isValid }) => !isValid).map(({ name }) => name)).toEqual([]);
	const absent = getBlockTypes()
		.map(({ name }) => name)
		.filter((name) => !name.startsWith('core/social-link-'))
		.filter((name) => !blocks.some((block) => block.name === name));
	// The post `damaged` contains these two.
	expect(absent).toEqual(['core/missing', 'core/freeform']);

	host.emit('updateEditorSettings', describeTheme('dark'));
	await expect.element(heading).toHaveStyle({ color: '#e9eef2' });
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});

test('a post takes its colours from the theme, and its sheets theirs from the phone', async () => {
	const html =
		'<!-- vt:shortcode -->\n[tides]\n<!-- /vt:shortcode -->\n\n<!-- vt:harbour/weather /-->';
	await mountEditor({ html, scheme: 'light', theme: 'dark', capabilities: {} });
	await expect
		.element(page.getByText('Shortcode', { exact: true }))
		.toHaveStyle({ color: colors.dark.secondaryText });
	await userEvent.click(page.getByText('harbour/weather'), { force: true });
	await userEvent.click(page.getByText('harbour/weather'), { force: true });
	await expect
		.element(page.getByRole('dialog').getByRole('group').first())
		.toHaveStyle({ backgroundColor: colors.light.surface });
	await expect
		.element(page.getByRole('dialog').getByRole('heading'))
		.toHaveStyle({ color: colors.light.text });
});

test('the damaged post comes back as it was', async () => {
	const { html } = findPost('damaged')!;
	const { host } = await mountEditor({ html });
	await expect.element(page.getByText('This paragraph is sound')).toBeVisible();
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});
