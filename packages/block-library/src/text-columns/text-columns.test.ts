import { parse, serialize, switchToBlockType } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { initBlock } from '../registration/block-model';
import { rewrite } from '../testing';
import * as textColumns from '.';

initBlock(textColumns);

const saved = (comment: string, classes: string, ...texts: string[]) =>
	`<!-- vt:text-columns ${comment}-->\n<div class="vt-block-text-columns ${classes}">${texts
		.map((text) => `<div class="vt-block-column"><p>${text}</p></div>`)
		.join('')}</div>\n<!-- /vt:text-columns -->`;

const wide = saved('{"columns":3,"width":"wide"} ', 'alignwide columns-3', 'A', '<em>B</em>', '');

test.each([saved('', 'alignundefined columns-2', 'A', 'B'), wide])(
	'writes columns as they were read (%#)',
	(post) => {
		expect(rewrite(post)).toBe(post);
	},
);

test('becomes columns of a paragraph each', () => {
	const [columns] = switchToBlockType(parse(wide), 'core/columns')!;
	expect(columns!.attributes.align).toBe('wide');
	expect(
		columns!.innerBlocks.map(({ innerBlocks }) => String(innerBlocks[0]!.attributes.content)),
	).toEqual(['A', '<em>B</em>', '']);
});

test('keeps a post that asks for countless columns, at once', () => {
	const post = saved('{"columns":1e9} ', 'alignundefined columns-1000000000', 'A');
	expect(serialize(parse(post))).toBe(post);
});
