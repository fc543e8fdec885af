import type { Capabilities } from '@veltrane/host';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';

const map =
	'<!-- vt:vendor/map {"zoom":3} -->\n<div class="map">Here</div>\n<!-- /vt:vendor/map -->';
const pattern = '<!-- vt:block {"ref":7} /-->';
/** Content from before there were blocks, in which an empty line separates paragraphs. */
const classic = 'One\n\nTwo';

const hasWebEditor: Capabilities = { unsupportedBlockEditor: true };
const couldHaveOne: Capabilities = { canEnableUnsupportedBlockEditor: true };

const fallback = 'requestUnsupportedBlockFallback';
const settings = 'actionButtonPressed';

async function open(html: string, capabilities: Capabilities = {}) {
	const editor = await mountEditor({ html, capabilities });
	const tap = () => userEvent.click(page.getByText(/^(Unsupported|Tap to edit)$/), { force: true });
	// The first tap selects the block.
	await tap();
	await expect.element(page.getByLabelText('Open Block Actions Menu')).toBeVisible();
	return { ...editor, tap };
}

test.each<[string, string, Capabilities, string[], [string, ...unknown[]] | undefined]>([
	['no web editor', map, {}, ['We are working hard', 'Dismiss'], undefined],
	[
		'a web editor that needs a login',
		map,
		couldHaveOne,
		['using the web version', 'Note: You must allow', 'Open Zephra Security settings', 'Dismiss'],
		[settings, 'missing_block_alert_action_button'],
	],
	[
		'a web editor behind the help',
		map,
		{ ...hasWebEditor, ...couldHaveOne },
		['using the web version', 'Edit using web editor', 'Dismiss'],
		[fallback, map, expect.any(String), 'vendor/map', 'vendor/map'],
	],
	['a web editor that may not have it', pattern, hasWebEditor, ['Dismiss'], undefined],
])('a tap explains a block where there is %s', async (_case, html, granted, texts, request) => {
	const { tap, requests, savedHtml } = await open(html, granted);
	await tap();
	await expect.element(page.getByText(/is not fully-supported/)).toBeVisible();
	const sheet = page.getByTestId(/^bottom-sheet$/);
	for (const text of texts) {
		await expect.element(sheet.getByText(text)).toBeVisible();
	}
	expect(sheet.getByRole('button').elements()).toHaveLength(request ? 2 : 1);

	await userEvent.click(sheet.getByRole('button').first());
	await expect.element(sheet).not.toBeInTheDocument();
	const sent = () =>
		[fallback, settings].flatMap((name) => requests(name).map((values) => [name, ...values]));
	await expect.poll(sent).toEqual(request ? [request] : []);
	document.querySelector('dialog')?.close();
	expect(await savedHtml()).toBe(html);
});

test('a block may be called what every object has', async () => {
	await open('<!-- vt:missing {"originalName":"constructor"} -->\nHere\n<!-- /vt:missing -->');
	await expect.element(page.getByText('constructor')).toBeVisible();
});

test('a tap hands a block at once to a web editor that is ready', async () => {
	const { tap, requests, savedHtml } = await open(map, hasWebEditor);
	expect(requests(fallback)).toEqual([]);
	// Who can't see the block hears its name and what a tap does.
	await expect
		.element(page.getByRole('button', { name: /vendor\/map.*Tap to edit/ }))
		.toBeVisible();
	await tap();
	expect(requests(fallback)).toEqual([[map, expect.any(String), 'vendor/map', 'vendor/map']]);
	await expect.element(page.getByText(/is not fully-supported/)).not.toBeInTheDocument();
	await userEvent.fill(page.getByLabelText('Markup'), map.replace('Here', 'There'));
	await userEvent.click(page.getByText('Save'));
	expect(await savedHtml()).toBe(map.replace('Here', 'There'));
});

test('classic text can be made into blocks, and back', async () => {
	const { tap, host, savedHtml } = await open(classic);
	await tap();
	await userEvent.click(page.getByText('Convert to blocks'));
	await expect.element(page.getByText("'Classic' block converted to blocks")).toBeVisible();
	expect(await savedHtml()).toBe(
		['One', 'Two']
			.map((text) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`)
			.join('\n\n'),
	);
	host.emit('onUndoPressed');
	expect(await savedHtml()).toBe(classic);
});
