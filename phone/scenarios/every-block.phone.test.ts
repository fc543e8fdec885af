/** These follow the registered types, so that they grow with the library. */
import type * as Blocks from '@veltrane/blocks';
import {
	bundled,
	expect,
	find,
	findAll,
	handOver,
	open,
	paragraphs,
	postOf,
	reveal,
	savedHtml,
	scenario,
	tap,
	type View,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';

const blocks = () => bundled<typeof Blocks>('packages/blocks/src/index.ts');

/** Of the top level: the blocks inside it count their own rows. */
const lastRow = () => {
	const row = ({ props }: View) => Number(/Row (\d+)/.exec(String(props.accessibilityLabel))?.[1]);
	return findAll(/Row \d+/).reduce((last, view) => (row(view) > row(last) ? view : last));
};

scenario('adds each block of the menu', async () => {
	await open('', everything);
	await tap('Add block');
	const labels = findAll(/ block$/, find('Blocks menu')).map(({ props }) =>
		String(props.accessibilityLabel),
	);
	expect(labels).toContain('Paragraph block');

	for (const label of labels) {
		// Alone, an empty paragraph is no post.
		await open(paragraphs('One'), everything);
		await tap('Add block');
		await tap(find(label, find('Blocks menu')));
		const added = blocks().parse(await savedHtml());
		expect(
			added.map(({ isValid }) => isValid),
			label,
		).toEqual([true, true]);
	}
});

scenario('draws a post that holds every block, and hands it back letter for letter', async () => {
	await open('', everything);
	const { createBlock, getBlockFromExample, getBlockTypes, serialize } = blocks();
	const samples = getBlockTypes()
		.filter(({ parent, ancestor }) => !parent && !ancestor)
		.map(({ name, example }) => (example ? getBlockFromExample(name, example) : createBlock(name)));
	const html = postOf(...samples.map((sample) => serialize([sample])).filter(Boolean));
	await open(html, everything);

	// A list draws only what is near the screen.
	let last;
	for (let end; (end = lastRow()) !== last; last = end) {
		await reveal(end);
		await wait(500);
	}
	expect(last?.props.accessibilityLabel).toContain(`Row ${blocks().parse(html).length}`);
	expect(await handOver()).toMatchObject({ html, changed: false });
});
