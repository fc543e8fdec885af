import { registerTestBlocks } from '@veltrane/blocks/testing';
import { expect, it } from 'vitest';
import { createEditor, group, paragraph } from '../store/testing';
import { type InserterPlace, type Insertion, getInsertionPosition } from './insertion-position';

registerTestBlocks();

const text = paragraph('text');
const empty = paragraph();
const inner = paragraph('inner');
const box = group(inner);

/** Describes each position as text: its container and index, and "!" if the block there is replaced. */
function read(selected: string | undefined, place?: InserterPlace, settings = {}) {
	const { registry, dispatch } = createEditor([text, empty, box]);
	dispatch.updateSettings(settings);
	if (selected) {
		dispatch.selectBlock(selected);
	}
	const names = new Map([[box.clientId, 'box']]);
	const toText = ({ rootClientId, index, replacedClientId }: Insertion) =>
		`${names.get(rootClientId ?? '') ?? 'post'} ${index}${replacedClientId ? '!' : ''}`;
	const position = getInsertionPosition(registry.select, place);
	const options = [...position.options].map(([name, insertion]) => `${name}: ${toText(insertion)}`);
	return [toText(position.default), ...options].join(', ');
}

it.each([
	['nothing is selected', undefined, {}, 'post 3, start: post 0, end: post 3'],
	['a text is', text, {}, 'post 1, start: post 0, before: post 0, after: post 1, end: post 3'],
	[
		'an empty text is',
		empty,
		{},
		'post 1!, start: post 0, before: post 1, replace: post 1!, after: post 2, end: post 3',
	],
	[
		'a block in a container is',
		inner,
		{},
		'box 1, start: box 0, before: box 0, after: box 1, end: box 1',
	],
	[
		'a container adds to itself',
		empty,
		{ isAppender: true, rootClientId: box.clientId },
		'box 1, start: box 0, end: box 1',
	],
	[
		'it is opened for another block',
		undefined,
		{ clientId: empty.clientId },
		'post 1, start: post 0, end: post 3',
	],
])('knows where a block can go when %s', (_case, selected, place, expected) => {
	expect(read(selected?.clientId, place)).toBe(expected);
});

it('begins the post while its title is written', () => {
	const settings = { __experimentalShouldInsertAtTheTop: true };
	expect(read(undefined, {}, settings)).toBe('post 0, start: post 0, end: post 3');
});
