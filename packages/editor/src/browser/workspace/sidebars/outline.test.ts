import type { Block } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { getOutline } from './outline';

const block = (name: string, attributes: object, innerBlocks: Block[] = []) =>
	({ name, attributes, innerBlocks }) as Block;
const heading = (level: number, content = 'A <em>tide</em>') =>
	block('core/heading', { level, content });

it.each([
	[[heading(2), block('core/group', {}, [heading(3)]), heading(2)], false, [true, true, true]],
	[[heading(3), heading(4), heading(6)], false, [false, true, false]],
	[[heading(1), heading(2, ' ')], false, [true, false]],
	[[heading(1), heading(1)], false, [false, false]],
	[[heading(1)], true, [false]],
])('holds headings against each other and the title (%#)', (blocks, hasTitle, valid) => {
	expect(getOutline(blocks, hasTitle).map(({ isValid }) => isValid)).toEqual(valid);
});
