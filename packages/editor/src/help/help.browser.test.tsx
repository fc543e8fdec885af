import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const list = page.getByText('How to edit your post');

/** Returns the names of the pictures on a screen that are loaded. */
const picturesOf = (slug: string) =>
	[...page.getByTestId(`navigation-screen-${slug}`).element().querySelectorAll('img')]
		.filter(({ naturalWidth }) => naturalWidth > 100)
		.map(({ src }) => /([\w-]+)\.png/.exec(src)?.[1]);

test('each topic opens with the pictures of the scheme, and the back button leads out step by step', async () => {
	const { host } = await mountEditor({ scheme: 'dark', capabilities: {} });
	await expect.element(page.getByTestId('post-title')).toBeVisible();
	host.emit('showEditorHelp');
	await expect.element(list).toBeVisible();
	expect(page.getByText('Get support').query()).toBeNull();
	for (const [label, slug, pictures] of [
		[
			'What is a block?',
			'what-is-a-block',
			'block-layout-collage-dark rich-text-dark embed-media-dark build-layouts-dark',
		],
		['Add blocks', 'add-blocks', 'add-dark'],
		['Move blocks', 'move-blocks', 'drag-and-drop-dark move-dark'],
		['Remove blocks', 'remove-blocks', 'options-dark'],
		['Customize blocks', 'customize-blocks', 'settings-dark'],
	] as const) {
		await button(label).click();
		await expect.poll(() => picturesOf(slug).join(' ')).toBe(pictures);
		host.pressBack();
		await expect.element(page.getByTestId(`navigation-screen-${slug}`)).not.toBeInTheDocument();
	}
	host.pressBack();
	await expect.element(list).not.toBeInTheDocument();
});
