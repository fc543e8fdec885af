import { createBlock, registerBlockType } from '@veltrane/blocks';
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
