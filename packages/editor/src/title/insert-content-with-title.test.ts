import type { Block } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { insertContentWithTitle } from './insert-content-with-title';

const paragraph = (content: string) =>
	({ name: 'core/paragraph', attributes: { content } }) as unknown as Block;
const [text, picture] = [paragraph('<b>a</b>'), paragraph('<img src="a.png">')];

it.each([
	['takes the first text', '', [text, picture], 'a', [picture]],
	['leaves a picture in the post', '', [picture, text], undefined, [picture, text]],
	['stands on one line', '', [paragraph('a<br>b')], 'a b', undefined],
	['takes a line break as a blank', '', 'a<br>b', 'a b', undefined],
	['stays when there is one', 'b', [text, picture], undefined, [text, picture]],
])('the title %s', (_, title, content, newTitle, inserted) => {
	const made: { title?: string; blocks?: readonly Block[] } = {};
	insertContentWithTitle(
		title,
		content,
		(given) => (made.title = given),
		(blocks) => (made.blocks = blocks),
	);
	expect(made).toEqual({ title: newTitle, blocks: inserted });
});
