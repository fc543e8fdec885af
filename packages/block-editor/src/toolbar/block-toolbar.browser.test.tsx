import { ToolbarButton } from '@veltrane/components';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { holdUntil } from '@veltrane/preview/testing/touch';
import { type ComponentType, memo } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { BlockControls } from './block-controls';
import { paragraph } from '../testing';

const heading = (text: string) =>
	`<!-- vt:heading -->\n<h2 class="vt-block-heading">${text}</h2>\n<!-- /vt:heading -->`;
const post = (...texts: string[]) => texts.map(paragraph).join('\n\n');

async function open(...texts: string[]) {
	const { host, savedHtml } = await mountEditor({ html: post(...texts) });
	return {
		html: savedHtml,
		undo: () => host.emit('onUndoPressed'),
	};
}

const press = (name: string) => userEvent.click(page.getByLabelText(name));

/** Opens the block actions menu, and chooses these options one after another. */
async function choose(...labels: string[]) {
	await press('Open Block Actions Menu');
	for (const label of labels) {
		await userEvent.click(page.getByText(label, { exact: true }));
	}
}

const said = (text: string) => expect.element(page.getByText(text)).toBeVisible();

test('a block moves by one place, or all the way after a long press', async () => {
	const { html } = await open('One', 'Two', 'Three');
	await tapAfter('One');
	await press('Move block down from row 1 to row 2');
	expect(await html()).toBe(post('Two', 'One', 'Three'));
	await press('Move block up from row 2 to row 1');
	expect(await html()).toBe(post('One', 'Two', 'Three'));
	await expect
		.element(page.getByLabelText('Move block up'))
		.toHaveAttribute('aria-disabled', 'true');

	await holdUntil(page.getByLabelText(/^Move block down/).element(), () => said('Move to bottom'));
	await userEvent.click(page.getByText('Move to bottom'));
	expect(await html()).toBe(post('Two', 'Three', 'One'));
});

test('a block is duplicated, copied, cut and pasted', async () => {
	const { html, undo } = await open('One', 'Two');
	await tapAfter('One');
	await choose('Duplicate block');
	await said('Block duplicated');
	expect(await html()).toBe(post('One', 'One', 'Two'));

	await tapAfter('Two');
	await choose('Cut block');
	await said('Block cut');
	expect(await html()).toBe(post('One', 'One'));
	await tapAfter('One');
	await choose('Paste block after');
	expect(await html()).toBe(post('One', 'Two', 'One'));
	undo();
	expect(await html()).toBe(post('One', 'One'));

	await tapAfter('One');
	await choose('Copy');
	await userEvent.keyboard('{Enter}');
	await choose('Paste block after');
	expect(await html()).toBe(post('One', 'One', 'One'));
});

test('a block is turned into another kind, and back', async () => {
	const { html, undo } = await open('One', 'Two');
	await tapAfter('One');
	await choose('Transform block…', 'Heading');
	await said('Paragraph transformed to Heading');
	expect(await html()).toBe([heading('One'), paragraph('Two')].join('\n\n'));
	undo();
	expect(await html()).toBe(post('One', 'Two'));
});

test('a block is removed, but not the last empty text', async () => {
	const { html } = await open('One', 'T');
	await tapAfter('One');
	await choose('Remove block');
	await said('Block removed');
	expect(await html()).toBe(post('T'));
	await tapAfter('T');
	await userEvent.keyboard('{Backspace}');
	await choose();
	await expect
		.element(page.getByRole('button', { name: 'Remove block' }))
		.toHaveAttribute('aria-disabled', 'true');
});

test('typing draws no button of the toolbar', async () => {
	const draw = vi.fn(() => null);
	const Witness = memo(() =>
		(['block', 'inline'] as const).map((group) => (
			<BlockControls key={group} group={group}>
				<ToolbarButton icon={draw} />
			</BlockControls>
		)),
	);
	addFilter('editor.BlockEdit', 'test/witness', (Edit: ComponentType) => (props: object) => (
		<>
			<Witness />
			<Edit {...props} />
		</>
	));
	onTestFinished(() => void removeFilter('editor.BlockEdit', 'test/witness'));

	const { html } = await open('One');
	await tapAfter('One');
	await userEvent.keyboard('a');
	expect(await html()).toBe(post('Onea'));
	expect(draw).toHaveBeenCalled();
	draw.mockClear();
	await userEvent.keyboard('bcd');
	expect(await html()).toBe(post('Oneabcd'));
	expect(draw).not.toHaveBeenCalled();
});
