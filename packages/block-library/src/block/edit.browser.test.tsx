import { store as coreStore } from '@veltrane/core-data';
import { dispatch } from '@veltrane/data';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const shown = (ref: number) => `<!-- vt:block {"ref":${ref}} /-->`;
const open = (html: string) => mountEditor({ html, capabilities: { reusableBlock: true } });

test('a pattern is shown locked, and becomes blocks of the post when it is detached', async () => {
	const { host, savedHtml } = await open(shown(201));
	const text = page.getByText(/from Tuesday to Sunday/);
	await expect.element(text).toBeVisible();
	await tap(pointOn(text.element()));
	await expect.element(page.getByLabelText('Lock icon')).toBeVisible();
	for (const [raw, name] of [
		['', 'Pattern'],
		['Opening hours', 'Opening hours'],
	]) {
		const record = { id: 201, title: { raw } };
		dispatch(coreStore).receiveEntityRecords('postType', 'vt_block', record);
		await expect.element(page.getByLabelText('Help button')).toHaveTextContent(name!);
	}
	await userEvent.keyboard('x');
	expect(await host.requestHtml()).toMatchObject({ html: shown(201), changed: false });

	await userEvent.click(page.getByLabelText('Help button'));
	await expect.element(page.getByText(/not yet supported on \w+ for Android/)).toBeVisible();
	await userEvent.click(page.getByText('Detach', { exact: true }));
	await expect.element(page.getByText('Opening hours detached')).toBeVisible();
	expect(await savedHtml()).toBe(
		'<!-- vt:paragraph -->\n<p><strong>Open</strong> from Tuesday to Sunday, 8 to 17.</p>\n<!-- /vt:paragraph -->',
	);
	host.emit('onUndoPressed');
	expect(await savedHtml()).toBe(shown(201));
	await expect.element(text).toBeVisible();
});

test('a pattern is added from its tab of the inserter', async () => {
	const { savedHtml } = await open('');
	await userEvent.click(page.getByTestId('add-block-button'));
	await userEvent.click(page.getByText('Synced patterns'));
	await userEvent.click(page.getByLabelText('Opening hours block'));
	await expect.element(page.getByText(/from Tuesday to Sunday/)).toBeVisible();
	expect(await savedHtml()).toBe(shown(201));
});

test('a pattern that is gone or holds itself says so, and stays in the post', async () => {
	const html = `${shown(999)}\n\n<!-- vt:block /-->\n\n${shown(7)}`;
	const { host } = await open(html);
	dispatch(coreStore).receiveEntityRecords('postType', 'vt_block', {
		id: 7,
		title: { raw: 'Mirror' },
		content: { raw: shown(7) },
	});
	await expect.element(page.getByText('Block cannot be rendered inside itself.')).toBeVisible();
	await expect.poll(() => page.getByText(/deleted or is unavailable/).elements()).toHaveLength(2);
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});

test('patterns that each show many others are shown to a depth at which the editor keeps up', async () => {
	const { host } = await open('');
	const levels = [11, 12, 13, 14, 15];
	dispatch(coreStore).receiveEntityRecords(
		'postType',
		'vt_block',
		levels.map((id) => ({
			id,
			title: { raw: `Level ${id}` },
			content: {
				raw: `<!-- vt:paragraph --><p>${id}</p><!-- /vt:paragraph -->${shown(id + 1).repeat(7)}`,
			},
		})),
	);
	host.emit('updateHtml', { html: shown(11) });
	await expect.poll(() => page.getByText('13', { exact: true }).elements()).toHaveLength(49);
	await expect.element(page.getByText(/^Too many patterns/).first()).toBeVisible();
	expect(page.getByText('14', { exact: true }).elements()).toHaveLength(0);
	expect(await host.requestHtml()).toMatchObject({ html: shown(11) });

	const content = { raw: shown(15).repeat(70) };
	dispatch(coreStore).receiveEntityRecords('postType', 'vt_block', { id: 10, content });
	host.emit('updateHtml', { html: shown(10) });
	await expect.element(page.getByText('15', { exact: true }).first()).toBeVisible();
});
