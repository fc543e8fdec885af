import { registerBlockType } from '@veltrane/blocks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { RichText } from '../..';

async function open(html: string) {
	const { host } = await mountEditor({ html });
	await expect.poll(() => host.state.unsupportedBlocks).toBeDefined();
	return { host, read: async () => (await host.requestHtml()).html };
}

const press = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));

test('a block gets colours, a size, a line height and an anchor in its settings', async () => {
	const { host, read } = await open('<!-- vt:paragraph -->\n<p>One</p>\n<!-- /vt:paragraph -->');
	host.emit('updateEditorSettings', {
		rawStyles: '{}',
		rawFeatures: JSON.stringify({
			color: { palette: { theme: [{ name: 'Sea', slug: 'sea1', color: '#0a4b78' }] } },
			// As large as each other here, but not on every screen that shows the site.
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
	await expect
		.poll(read)
		.toBe(
			'<!-- vt:paragraph {"textColor":"sea1"} -->\n<p class="has-sea-1-color has-text-color">One</p>\n<!-- /vt:paragraph -->',
		);
	await press('Go back');
	await expect.element(page.getByRole('button', { name: 'Text, Sea' })).toBeVisible();
	await press('Font Size, Default');
	await press('Huge');
	await expect.element(page.getByRole('button', { name: 'Font Size, Huge' })).toBeVisible();
	await userEvent.type(page.getByPlaceholder('Add an anchor'), 'my part #2');
	await expect
		.poll(read)
		.toBe(
			'<!-- vt:paragraph {"textColor":"sea1","fontSize":"huge"} -->\n<p class="has-sea-1-color has-text-color has-huge-font-size" id="my-part--2">One</p>\n<!-- /vt:paragraph -->',
		);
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
	const { read } = await open(
		'<!-- vt:test/box -->\n<div class="vt-block-test-box alignwide">Box</div>\n<!-- /vt:test/box -->',
	);
	await tapAfter('Box');
	await press('Align');
	expect(page.getByText('Align center').query()).toBeNull();
	await press('Align left');
	await expect
		.poll(read)
		.toContain('"align":"left"} -->\n<div class="vt-block-test-box alignleft">');
	await expect.poll(() => page.getByRole('dialog').query()).toBeNull();
	await press('Align');
	await press('Align left');
	await expect.poll(read).toContain('"align":""} -->\n<div class="vt-block-test-box">');
});
