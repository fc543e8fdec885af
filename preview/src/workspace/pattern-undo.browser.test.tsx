import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newPost, text } from '../host/site/rest/records';
import { addPost, open, site } from './scene';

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
