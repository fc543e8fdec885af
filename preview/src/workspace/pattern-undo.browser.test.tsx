import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { store } from '@veltrane/editor/browser';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newPost, text } from '../host/site/rest/records';
import { addPost, button, control, open, site } from './scene';

const paragraph = (words: string) =>
	`<!-- vt:paragraph -->\n<p>${words}</p>\n<!-- /vt:paragraph -->`;

it('goes on writing where undo has taken words back, in a synced pattern', async () => {
	const lines = ['We expect you at the gate', 'Open from eight'];
	site.collections.blocks!.push({
		...newPost(299, 'vt_block'),
		status: 'publish',
		title: text('Gate'),
		content: { raw: lines.map(paragraph).join('\n\n') },
	});
	const raw = [paragraph('One'), '<!-- vt:block {"ref":299} /-->'].join('\n\n');
	const { registry } = await open(addPost(895, { content: { raw } }), 'post');
	const line = page.getByText('Open from eight');
	await line.click({ force: true });
	await line.click();
	await userEvent.keyboard('{End} late');
	const read = () => {
		const record = registry.select(coreStore).getEditedEntityRecord('postType', 'vt_block', 299);
		const { content } = record as EntityRecord;
		const html: string = typeof content === 'function' ? content(record) : content;
		return html.match(/(?<=<p>).*(?=<\/p>)/g);
	};
	await expect.poll(read).toEqual([lines[0], 'Open from eight late']);
	await userEvent.keyboard('{Control>}z{/Control}');
	await expect.poll(read).toEqual(lines);
	await userEvent.keyboard('!');
	await expect.poll(read).toEqual([lines[0], 'Open from eight!']);
});

it('leaves a pattern alone that begins with an empty line, while one types with a block selected', async () => {
	site.collections.blocks!.push({
		...newPost(298, 'vt_block'),
		status: 'publish',
		title: text('Tides'),
		content: { raw: ['', 'Ebb'].map(paragraph).join('\n\n') },
	});
	const pattern = '<!-- vt:block {"ref":298} /-->';
	const group = (...inner: string[]) =>
		`<!-- vt:group -->\n<div class="vt-block-group">${inner.join('\n\n')}</div>\n<!-- /vt:group -->`;
	const { registry } = await open(addPost(894, { content: { raw: group(pattern) } }), 'post');
	const html = () => String(registry.select(store).getEditedPostContent());
	await expect.element(page.getByText('Ebb')).toBeVisible();
	await button('Document Overview').click();
	await control('treeitem', 'Group').click();
	await userEvent.keyboard('Two');
	await expect.poll(html).toBe(`${group(pattern)}\n\n${paragraph('Two')}`);
	await control('treeitem', 'Tides').click();
	await userEvent.keyboard('One');
	await expect.poll(html).toBe(`${group(pattern, paragraph('One'))}\n\n${paragraph('Two')}`);
});
