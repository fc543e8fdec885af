import { parse } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { addAction, removeAction } from '@veltrane/hooks';
import { beforeAll, expect, test } from 'vitest';
import { replaceInText } from './text-mode';

beforeAll(registerTestBlocks);

const post = (letters: string) =>
	[...letters]
		.map((letter) => `<!-- vt:paragraph -->\n<p>${letter}</p>\n<!-- /vt:paragraph -->`)
		.join('\n\n');

test.each([
	['the one that was meant', 'abaa', 'abXa'],
	['none where one of them is gone, and nobody can tell which', 'aba', undefined],
	['none where one more was typed', 'abaaa', undefined],
])('of alike blocks, %s is replaced in the text', (_which, typed, expected) => {
	const blocks = parse(post('abaa'));
	let html = post(typed);
	addAction('native.amend-html', 'test', (change: (text: string) => string) => {
		html = change(html);
	});
	const isThere = replaceInText(blocks, { html: post('X'), clientId: blocks[2]!.clientId });
	removeAction('native.amend-html', 'test');
	expect([isThere, html]).toEqual([expected !== undefined, post(expected ?? typed)]);
});
