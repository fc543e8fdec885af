import { addAction } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { paste } from '@veltrane/preview/testing/paste';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { registerBrowserBlocks } from '../browser';

addAction('native.post-register-core-blocks', 'test/code', registerBrowserBlocks);

const block = (name: string, open: string, close: string) => (text: string) =>
	`<!-- vt:${name} -->\n${open}${text}${close}\n<!-- /vt:${name} -->`;
const paragraph = block('paragraph', '<p>', '</p>');
const kinds = {
	preformatted: block('preformatted', '<pre class="vt-block-preformatted">', '</pre>'),
	verse: block('verse', '<pre class="vt-block-verse">', '</pre>'),
	code: block('code', '<pre class="vt-block-code"><code>', '</code></pre>'),
};

test.each(Object.entries(kinds))(
	'the white space of a %s stays while it is written, pasted into and taken back',
	async (_name, saved) => {
		const html = saved('One\n\t two  three\n');
		const { host, savedHtml } = await mountEditor({ html: `${html}\n\n${paragraph('Four')}` });
		await tapAfter('Four');
		await tapAfter('One');
		expect((await host.requestHtml()).changed).toBe(false);

		await userEvent.keyboard('{Enter}  a');
		paste({ text: '\n\tb < c\n', html: '<h1>b &lt; c</h1>' });
		const changed = saved('One\n  a\n\tb &lt; c\n\n\t two  three\n');
		expect(await savedHtml()).toBe(`${changed}\n\n${paragraph('Four')}`);

		host.emit('toggleHTMLMode');
		const markup = page.getByLabelText('html-view-content');
		await expect.element(markup).toHaveValue(await savedHtml());
		host.emit('toggleHTMLMode');
		await expect.element(markup).not.toBeInTheDocument();
		await tapAfter('three');
		await userEvent.keyboard('!');
		expect(await savedHtml()).toContain(changed.replace('three', 'three!'));
		for (
			let steps = 0;
			(await savedHtml()) !== `${html}\n\n${paragraph('Four')}` && steps < 9;
			steps++
		) {
			host.emit('onUndoPressed');
		}
		expect(await savedHtml()).toBe(`${html}\n\n${paragraph('Four')}`);
	},
);

test('an empty line leads out of a text, and an empty line joins it with the next one', async () => {
	const { preformatted } = kinds;
	const { savedHtml } = await mountEditor({ html: preformatted('One\n  two') });
	await tapAfter('two');
	await userEvent.keyboard('{Enter}{Enter}{Enter}Three');
	expect(await savedHtml()).toBe(`${preformatted('One\n  two')}\n\n${paragraph('Three')}`);
	await userEvent.keyboard('{Home}{Backspace}and ');
	expect(await savedHtml()).toBe(preformatted('One\n  two\n\nand Three'));
});

test('custom HTML is written, and shown as a page', async () => {
	const custom = (markup: string) => `<!-- vt:html -->\n${markup}\n<!-- /vt:html -->`;
	const { savedHtml } = await mountEditor({ html: custom('<h1>One</h1>') });
	await userEvent.click(page.getByRole('textbox', { name: 'HTML', exact: true }));
	await userEvent.keyboard('{Control>}{End}{/Control}{Enter}  <p>Two');
	expect(await savedHtml()).toBe(custom('<h1>One</h1>\n  <p>Two'));
	await userEvent.click(page.getByText('Preview'));
	await expect
		.poll(() => document.querySelector('iframe')?.srcdoc)
		.toContain('<h1>One</h1>\n  <p>Two');
});
