import { type Comparison, compare } from '@veltrane/bench';
import { type Block, createBlock, parse, serialize } from '@veltrane/blocks';
import { registerBlockModels } from '../src/models';

const text = (number: number): Block =>
	createBlock('core/paragraph', { content: `Paragraph ${number} has <em>some</em> words in it.` });

/** Ten blocks, of which five are containers. */
const section = (number: number): Block[] => [
	createBlock('core/group', { layout: { type: 'constrained' }, backgroundColor: 'white' }, [
		text(number),
		text(number + 1),
	]),
	createBlock(
		'core/columns',
		{},
		['25%', '50%', '25%'].map((width, index) =>
			createBlock('core/column', { width }, [text(number + 2 + index)]),
		),
	),
];

export function benchContainers(): Comparison[] {
	registerBlockModels();
	const page = serialize(Array.from({ length: 100 }, (_, index) => section(10 * index)).flat());
	const texts = serialize(Array.from({ length: 1000 }, (_, index) => text(index)));
	return [
		compare({
			label: 'open 1,000 blocks in containers / 1,000 text blocks',
			ours: () => parse(page),
			yardstick: () => parse(texts),
			limit: 1.5,
		}),
	];
}
