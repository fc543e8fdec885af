import { createBlock, registerBlockType, serialize } from '@veltrane/blocks';
import { block, paragraphs } from '@veltrane/blocks/testing/markup';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { RichText } from '../..';

const press = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));

test('a block gets colours, a size, a line height and an anchor in its settings', async () => {
	const { host, savedHtml } = await mountEditor({ html: paragraphs('One') });
	host.emit('updateEditorSettings', {
		rawStyles: '{}',
		rawFeatures: JSON.stringify({
			color: { palette: { theme: [{ name: 'Sea', slug: 'sea1', color: '#0a4b78' }] } },
			// Both sizes are equal here, but they differ on a site whose root font size isn't 16px.
			typography: {
				fontSizes: {
					theme: [
						{ name: 'Fixed', slug: 'fixed', size: '40px' },
						{ name: 'Huge', slug: 'huge', size: '2.5rem' },
					],
				},
			},
		}),
	});
	await tapAfter('One');
	await press('Open Settings');

	await press('Text, Default');
	await press('Sea');
	await expect.poll(savedHtml).toBe(
		block('paragraph', '<p class="has-sea-1-color has-text-color">One</p>', {
			textColor: 'sea1',
		}),
	);
	await press('Go back');
	await expect.element(page.getByRole('button', { name: 'Text, Sea' })).toBeVisible();
	await press('Font Size, Default');
	await press('Huge');
	await expect.element(page.getByRole('button', { name: 'Font Size, Huge' })).toBeVisible();
	await userEvent.type(page.getByPlaceholder('Add an anchor'), 'my part #2');
	await expect
		.poll(savedHtml)
		.toBe(
			block(
				'paragraph',
				'<p class="has-sea-1-color has-text-color has-huge-font-size" id="my-part--2">One</p>',
				{ textColor: 'sea1', fontSize: 'huge' },
			),
		);
});

test.each([
	[
		'one of two names',
		block('paragraph', '<p class="has-accent-color has-text-color">One</p>', {
			textColor: 'accent',
		}),
	],
	[
		'a colour of its own',
		block('paragraph', '<p class="has-text-color" style="color:#0a4b78">One</p>', {
			style: { color: { text: '#0a4b78' } },
		}),
	],
])('a block with %s keeps it when another is mixed and cancelled', async (_name, html) => {
	const { host, savedHtml } = await mountEditor({ html });
	const palette = ['sea', 'accent'].map((slug) => ({ name: slug, slug, color: '#0a4b78' }));
	host.emit('updateEditorSettings', {
		rawStyles: '{}',
		rawFeatures: JSON.stringify({ color: { palette: { theme: palette } } }),
	});
	await tapAfter('One');
	await press('Open Settings');
	await press('Text, sea');
	await press('Custom');
	await press('Cancel');
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
	await press('Custom');
	await userEvent.click(page.getByTestId('hsv-color-picker'), { position: { x: 195, y: 100 } });
	await expect.poll(savedHtml).not.toBe(html);
	await press('Cancel');
	await expect.poll(savedHtml).toBe(html);
});

test.each([
	['is warned of where it is the page’s', undefined, 1],
	['is none of the page’s under a gradient', 'linear-gradient(#000,#333)', 0],
])('a background that hides a text %s', async (_name, gradient, warnings) => {
	const button = { text: 'Buy', textColor: 'white', style: { color: { gradient } } };
	const { host } = await mountEditor({
		html: serialize([createBlock('core/buttons', {}, [createBlock('core/button', button)])]),
	});
	const white = { name: 'White', slug: 'white', color: '#ffffff' };
	host.emit('updateEditorSettings', {
		rawStyles: JSON.stringify({ color: { text: '#000000', background: white.color } }),
		rawFeatures: JSON.stringify({ color: { palette: { theme: [white] } } }),
	});
	await tapAfter('Buy');
	await press('Open Settings');
	await expect.element(page.getByRole('button', { name: 'Text, White' })).toBeVisible();
	expect(page.getByText(/Try using a/).elements()).toHaveLength(warnings);
});

test('a block takes the alignments that its type supports', async () => {
	registerBlockType('test/box', {
		title: 'Box',
		category: 'text',
		attributes: { align: { type: 'string', default: 'wide' } },
		supports: { align: ['left', 'wide'] },
		edit: () => <RichText tagName="p" value="Box" onChange={() => {}} />,
		save: () => <div>Box</div>,
	});
	const { savedHtml } = await mountEditor({
		html: block('test/box', '<div class="vt-block-test-box alignwide">Box</div>'),
	});
	await tapAfter('Box');
	await press('Align');
	expect(page.getByText('Align center').query()).toBeNull();
	await press('Align left');
	await expect
		.poll(savedHtml)
		.toContain('"align":"left"} -->\n<div class="vt-block-test-box alignleft">');
	await expect.poll(() => page.getByRole('dialog').query()).toBeNull();
	await press('Align');
	await press('Align left');
	await expect.poll(savedHtml).toContain('"align":""} -->\n<div class="vt-block-test-box">');
});
