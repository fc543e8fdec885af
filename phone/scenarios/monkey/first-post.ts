import type * as Blocks from '@veltrane/blocks';
import type { Random } from '@veltrane/blocks/testing/random';
import { block, bundled, paragraphs, postOf } from '@veltrane/phone';

export const blocks = () => bundled<typeof Blocks>('packages/blocks/src/index.ts');

/** This many consecutive seeds together cover every registered block type. */
const ROUND = 4;

const item = (html: string) => block('list-item', `<li>${html}</li>`);
const list = (...items: string[]) =>
	block('list', `<ul class="vt-block-list">${postOf(...items)}</ul>`);

/** The text blocks that most posts consist of. */
export const TEXTS = [
	paragraphs('One <strong>bold</strong> &amp; <a href="https://site.example">linked</a> > two'),
	paragraphs('Short', ''),
	paragraphs(
		'Press <kbd>Enter</kbd> or <a href="https://site.example" data-id="3">go</a> in H<sub>2</sub>O',
	),
	paragraphs('See <!-- old --><a id="note"></a>the har<wbr>bour<a id="end"></a>'),
	block('heading', '<h2 class="vt-block-heading">Head</h2>'),
	list(item('First'), item(`Second${list(item('Inner'))}`), item('Third')),
	block(
		'quote',
		`<blockquote class="vt-block-quote">${paragraphs('Said')}<cite>Who</cite></blockquote>`,
	),
	block('elsewhere/unknown', '<div>Kept</div>', { a: 1 }),
];

/**
 * Creates the post of a session: the seed's share of the registered block types, mixed with text blocks. The
 * block types are registered only after an editor has been mounted.
 */
export function firstPost(seed: number, random: Random): string {
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = blocks();
	const samples = getBlockTypes()
		.filter(({ parent, ancestor }) => !parent && !ancestor)
		// Sorts the types by name, because the order of registration depends on earlier mounts.
		.sort((one, other) => (one.name < other.name ? -1 : 1))
		.filter((_, at) => at % ROUND === seed % ROUND)
		.map(({ name, example }) =>
			serialize([
				example && random.chance(0.8) ? getBlockFromExample(name, example) : createBlock(name),
			]),
		);
	const shuffled: string[] = [];
	for (const html of [...samples, random.pick(TEXTS), random.pick(TEXTS), random.pick(TEXTS)]) {
		if (html) shuffled.splice(random.below(shuffled.length + 1), 0, html);
	}
	return postOf(...shuffled);
}
