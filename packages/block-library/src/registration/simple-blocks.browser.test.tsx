import { InnerBlocks, useBlockProps, useInnerBlocksProps } from '@veltrane/block-editor';
import { registerBlockType } from '@veltrane/blocks';
import { addAction } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

addAction('native.post-register-core-blocks', 'test/row', () => {
	registerBlockType('test/row', {
		title: 'Row',
		category: 'design',
		apiVersion: 3,
		attributes: { orientation: { type: 'string', default: 'horizontal' } },
		providesContext: { orientation: 'orientation' },
		edit: InnerBlocks,
		save: () => <div {...useInnerBlocksProps.save(useBlockProps.save())} />,
	});
});

async function select(title: string) {
	const block = page.getByLabelText(new RegExp(`^${title} Block`));
	await expect.element(block).toBeVisible();
	await tap(pointOn(block.element()));
}

async function openSettings(title: string) {
	await select(title);
	await userEvent.click(page.getByLabelText('Open Settings'));
}

const spacer = (height: string, comment = `{"height":"${height}"} `) =>
	`<!-- vt:spacer ${comment}-->\n<div style="height:${height}" aria-hidden="true" class="vt-block-spacer"></div>\n<!-- /vt:spacer -->`;

test('a spacer gets the height that its settings say', async () => {
	const { savedHtml } = await mountEditor({ html: spacer('10em') });
	const block = page.getByLabelText(/^Spacer Block/);
	await expect.poll(() => block.element().getBoundingClientRect().height).toBe(160);
	await openSettings('Spacer');
	await userEvent.click(page.getByLabelText(/^Current unit is em/));
	await userEvent.click(page.getByText('Viewport width (vw)'));
	await expect.poll(savedHtml).toBe(spacer('10vw'));
});

test('a spacer in a row is as wide as it says, and a new one has a width', async () => {
	const row = (...blocks: string[]) =>
		`<!-- vt:test/row -->\n<div class="vt-block-test-row">${blocks.join('\n\n')}</div>\n<!-- /vt:test/row -->`;
	const { host, savedHtml } = await mountEditor({ html: row(spacer('50px')) });
	await select('Spacer');
	expect((await host.requestHtml()).changed).toBe(false);
	await userEvent.click(page.getByLabelText('Open Block Actions Menu'));
	await userEvent.click(page.getByText('Duplicate block'));
	const added =
		'<!-- vt:spacer {"height":"0px","width":"72px"} -->\n<div style="height:0px;width:72px" aria-hidden="true" class="vt-block-spacer"></div>\n<!-- /vt:spacer -->';
	await expect.poll(savedHtml).toBe(row(spacer('50px'), added));
	await userEvent.click(page.getByLabelText('Open Settings'));
	await expect.element(page.getByText('Width')).toBeVisible();
	host.emit('onUndoPressed');
	expect(await savedHtml()).toBe(row(spacer('50px')));
});

test('a shortcode is typed as it is', async () => {
	const { savedHtml } = await mountEditor({
		html: '<!-- vt:shortcode -->\n[a]\n<!-- /vt:shortcode -->',
	});
	await tapAfter('[a]');
	await userEvent.keyboard(' <b>&amp; "x"{Enter}  [[/a]');
	expect(await savedHtml()).toBe(
		'<!-- vt:shortcode -->\n[a] <b>&amp; "x"\n  [/a]\n<!-- /vt:shortcode -->',
	);
});

test('a line from before becomes one of today with its next colour, and is itself again without it', async () => {
	const html =
		'<!-- vt:separator {"opacity":"css"} -->\n<hr class="vt-block-separator has-css-opacity"/>\n<!-- /vt:separator -->';
	const { host, savedHtml } = await mountEditor({ html });
	await openSettings('Separator');
	await userEvent.click(page.getByText('Background'));
	await userEvent.click(page.getByRole('button', { name: /vivid red/i }));
	await expect
		.poll(savedHtml)
		.toBe(
			'<!-- vt:separator {"backgroundColor":"vivid-red"} -->\n<hr class="vt-block-separator has-text-color has-vivid-red-color has-alpha-channel-opacity has-vivid-red-background-color has-background"/>\n<!-- /vt:separator -->',
		);
	host.emit('onUndoPressed');
	expect(await savedHtml()).toBe(html);
	host.emit('onRedoPressed');
	expect(await savedHtml()).toContain('has-alpha-channel-opacity');
});
