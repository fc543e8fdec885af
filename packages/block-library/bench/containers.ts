import { type Comparison, compare } from '@veltrane/bench';
import { type Block, createBlock, parse, serialize } from '@veltrane/blocks';
import { registerBlockModels } from '../src/models';

const text = (number: number): Block =>
	createBlock('core/paragraph', { content: `Paragraph ${number} has <em>some</em> words in it.` });

/** Creates a cover with a picture of its own and the settings for it: no two covers of a page are alike. */
const cover = (number: number): Block =>
	createBlock(
		'core/cover',
		{
			url: `https://site.example/${number}.jpg`,
			id: number + 1,
			alt: `What picture ${number} shows`,
			dimRatio: 10 * (1 + (number % 7)),
			overlayColor: 'black',
			isUserOverlayColor: true,
			focalPoint: { x: (number % 100) / 100, y: 0.5 },
			minHeight: 300 + number,
		},
		[text(number + 5)],
	);

/** Returns twelve blocks, six of which are containers. */
const section = (number: number): Block[] => [
	cover(number),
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
	const sections = (count: number) =>
		Array.from({ length: count }, (_, index) => section(12 * index)).flat();
	const texts = serialize(Array.from({ length: 1000 }, (_, index) => text(index)));
	const pages = {
		'groups and columns': serialize(sections(91).filter(({ name }) => name !== 'core/cover')),
		'groups, columns and covers': serialize(sections(84)),
	};
	return Object.entries(pages).map(([containers, page]) =>
		compare({
			label: `open 1,000 blocks in ${containers} / text blocks`,
			ours: () => parse(page),
			yardstick: () => parse(texts),
			// Covers may take longer, because their markup contains a picture, a colour and a position
			// besides the words.
			limit: containers.includes('covers') ? 1.72 : 1.5,
		}),
	);
}
