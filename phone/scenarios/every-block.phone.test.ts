/** Scenarios that try every registered block type, so that new blocks are covered too. */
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

/**
 * Returns the last mounted row of the post. Inner blocks have lower row numbers, as each list counts its own
 * rows.
 */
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
		// The post begins with a paragraph, because a post that is only an empty paragraph is saved as an
		// empty post.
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

	// Scrolls to the end step by step, because only rows near the screen are mounted.
	let last;
	for (let end; (end = lastRow()) !== last; last = end) {
		await reveal(end);
		await wait(500);
	}
	expect(last?.props.accessibilityLabel).toContain(`Row ${blocks().parse(html).length}`);
	expect(await handOver()).toMatchObject({ html, changed: false });
});
