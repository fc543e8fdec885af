import { createBlock, parse, registerBlockType, serialize } from '@veltrane/blocks';
import { expect, test } from 'vitest';
import { copyWithOverrides } from './overrides';

registerBlockType('test/text', {
	title: 'Text',
	attributes: {
		content: { type: 'string' },
		metadata: { type: 'object' },
		style: { type: 'object' },
	},
});

test('a detached block shows its override, in its own place', () => {
	const shown = createBlock('test/text', { content: 'Hi', metadata: { name: 'Greeting' } });
	const style = { color: { text: 'red' }, spacing: { margin: { top: '-900px' } } };
	const [copy] = copyWithOverrides([shown], { Greeting: { content: 'Hello', style } });
	expect(copy!.attributes).toMatchObject({ content: 'Hello', style: { color: { text: 'red' } } });
	expect(JSON.stringify(copy!.attributes)).not.toContain('900px');
});

test('a detached block that says what its pattern does is written as that was read', () => {
	const read = '<!-- vt:test/text {"content": "Hi"} /-->';
	const named = '<!-- vt:test/text {"metadata":{"name":"Greeting"}} /-->';
	const post = `${read}\n\n${named}`;
	expect(serialize(copyWithOverrides(parse(post), {}))).toBe(post);
});
