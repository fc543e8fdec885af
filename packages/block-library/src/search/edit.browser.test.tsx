import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const saved = (attributes: object) => `<!-- vt:search ${JSON.stringify(attributes)} /-->`;
const box = (name: string) =>
	page.getByLabelText(`search-block-${name}`).element().getBoundingClientRect();

test('the texts of a search form are written in their places, and its parts follow the settings', async () => {
	const { savedHtml } = await mountEditor({
		html: saved({ label: 'Find', buttonText: 'Go' }),
	});
	const read = savedHtml;
	await tapAfter('Find');
	await userEvent.keyboard(' it');
	await userEvent.click(page.getByPlaceholder('Optional placeholder…'));
	await userEvent.keyboard('Words');
	expect(box('button').left).toBeGreaterThan(box('input').right);
	await tapAfter('Go');
	const buttonText = 'Go and look through everything';
	await userEvent.keyboard(buttonText.slice(2));
	expect(await read()).toBe(saved({ label: 'Find it', placeholder: 'Words', buttonText }));
	await expect.poll(() => box('button').top - box('input').bottom).toBeGreaterThan(0);

	await userEvent.click(page.getByLabelText('Open Settings'));
	await userEvent.click(page.getByText('Hide search heading'));
	await expect.element(page.getByText('Find it')).not.toBeInTheDocument();
	await userEvent.click(page.getByText('Outside', { exact: true }));
	await userEvent.click(page.getByText('No button'));
	await expect.element(page.getByText('Use icon button')).not.toBeInTheDocument();
	await expect.element(page.getByText(buttonText)).not.toBeInTheDocument();
	expect(await read()).toMatch(/"showLabel":false.*"buttonPosition":"no-button"/);
});

test('in large text a search form has its whole width for the field', async () => {
	await mountEditor({ html: saved({ label: 'Find', buttonText: 'Go' }), textSize: 1.6 });
	await expect.poll(() => box('button').top - box('input').bottom).toBeGreaterThan(0);
});
