import * as blocks from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { setFetchHandler } from '@veltrane/fetch';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { prepareContent } from './parsed-content';
import { POST, openEditor, paragraph } from './testing';

vi.mock('@veltrane/blocks', async (load) => {
	const original = await load<typeof blocks>();
	const { parse, __unstableSerializeAndClean: write } = original;
	return { ...original, parse: vi.fn(parse), __unstableSerializeAndClean: vi.fn(write) };
});

beforeAll(() => {
	registerTestBlocks();
});
beforeEach(() => {
	vi.mocked(blocks.parse).mockClear();
	vi.mocked(blocks.__unstableSerializeAndClean).mockClear();
});

test('a post is parsed once, whoever needs its blocks and however often', () => {
	const { core, actions, open, type } = openEditor();
	open(
		'Title',
		prepareContent(`<!-- vt:core/paragraph -->\n<p>a</p>\n<!-- /vt:core/paragraph -->`),
	);
	const opened = core.getEntityBlocks(...POST);
	actions.editEntityRecord(...POST, { title: 'New' });
	type(0, 'ab', 'abc');
	actions.undo();
	actions.receiveEntityRecords('postType', 'post', { id: 1, status: 'pending' });
	expect(core.getEntityBlocks(...POST)).toBe(opened);
	expect(blocks.parse).toHaveBeenCalledOnce();
});

test('typing writes no text, and asks the server for nothing', async () => {
	const requests = vi.fn(() => Promise.reject(new Error('refused')));
	setFetchHandler(requests);
	const { core, open, type } = openEditor();
	open('Title', `${paragraph('a')}\n\n${paragraph('b')}`);
	type(0, 'ab', 'abc', 'abcd');
	expect(blocks.__unstableSerializeAndClean).not.toHaveBeenCalled();
	const edited = core.getEditedEntityRecord(...POST) || {};
	expect(edited.content(edited)).toBe(`${paragraph('abcd')}\n\n${paragraph('b')}`);
	await new Promise((resolve) => setTimeout(resolve));
	expect(requests).not.toHaveBeenCalled();
});

test('a text that is edited gives its own blocks, and the way back leads to the same ones', () => {
	const { core, actions, open } = openEditor();
	open('Title', paragraph('a'));
	const opened = core.getEntityBlocks(...POST);
	for (const text of ['b', 'c', 'd']) {
		actions.editEntityRecord(...POST, { content: paragraph(text) });
		expect(core.getEntityBlocks(...POST)[0]!.attributes.content.text).toBe(text);
	}
	actions.editEntityRecord(...POST, { content: paragraph('a') });
	expect(core.getEntityBlocks(...POST)).toBe(opened);
	actions.editEntityRecord(...POST, { content: '' });
	const emptied = core.getEntityBlocks(...POST);
	expect(emptied).toEqual([]);
	actions.editEntityRecord(...POST, { title: 'New' });
	expect(core.getEntityBlocks(...POST)).toBe(emptied);
});
