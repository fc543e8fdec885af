/*
 * Checks how a container's template is applied to a loaded post: an empty box is filled without
 * the post counting as changed, and a locked box with other content keeps it. Both tests compare
 * what the host receives with the markup that was loaded.
 */
import type { Block } from '@veltrane/blocks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { tapAfter } from '@veltrane/preview/testing/tap';
import { beforeAll, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { InnerBlocks } from '../..';
import { addBoxBlock, box, paragraph } from '../../testing';

beforeAll(() =>
	addBoxBlock({
		attributes: { templateLock: { type: 'string' } },
		// The lock comes from the block's attribute, so each test sets it in its markup.
		edit: ({ attributes }: { attributes: Block['attributes'] }) => (
			<InnerBlocks
				templateLock={attributes.templateLock}
				template={[['core/paragraph', { content: 'New' }]]}
			/>
		),
	}),
);

test('a container that is empty is filled, and the post is none the less as it was', async () => {
	const html = [paragraph('One'), box({}, '')].join('\n\n');
	const { host, requests, page, savedHtml } = await mountEditor({ html });
	await expect.poll(() => page.textContent).toContain('New');
	// The paragraph is on screen by now, yet the host must see no change, no undo step and no
	// autosave.
	expect(await host.requestHtml()).toMatchObject({ changed: false });
	expect([host.state.canUndo, requests('editorDidAutosave')]).toEqual([false, []]);

	await tapAfter('One');
	await userEvent.keyboard('!');
	const filled = (text: string) => [paragraph(text), box({}, paragraph('New'))].join('\n\n');
	await expect.poll(savedHtml).toBe(filled('One!'));
	// One undo must lead back to the loaded markup, with the box empty again.
	host.emit('onUndoPressed');
	await expect.poll(savedHtml).toBe(html);
	expect(host.state.canUndo).toBe(false);
});

test('a locked container loses nothing to its template', async () => {
	// The template consists of one paragraph, but the box holds a separator and a paragraph. The
	// lock "all" would enforce the template, if that didn't cost "One".
	const html = box(
		{ templateLock: 'all' },
		'<!-- vt:separator -->\n<hr class="vt-block-separator has-alpha-channel-opacity"/>\n<!-- /vt:separator -->',
		paragraph('One'),
	);
	const { host, page } = await mountEditor({ html });
	await expect.poll(() => page.textContent).toContain('One');
	expect(await host.requestHtml()).toMatchObject({ html, changed: false });
});
