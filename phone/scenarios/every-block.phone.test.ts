/** Scenarios that try every registered block type, so that new blocks are covered too. */
import type * as Blocks from '@veltrane/blocks';
import {
	bundled,
	expect,
	findAll,
	handOver,
	illegible,
	misplaced,
	open,
	postOf,
	reveal,
	savedHtml,
	scenario,
	type View,
	views,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';
import { samples, tourBlocks, tourMenu } from './tours';

const parse = (html: string) => bundled<typeof Blocks>('packages/blocks/src/index.ts').parse(html);

/**
 * Returns the last mounted row of the post. Inner blocks have lower row numbers, as each list counts its own
 * rows.
 */
const lastRow = () => {
	const row = ({ props }: View) => Number(/Row (\d+)/.exec(String(props.accessibilityLabel))?.[1]);
	return findAll(/Row \d+/).reduce((last, view) => (row(view) > row(last) ? view : last));
};

scenario('adds each block of the menu', async () => {
	const added: string[] = [];
	await tourMenu(async (label) => {
		added.push(label);
		expect([...illegible(), ...misplaced()], label).toEqual([]);
		const frames = views().filter(({ props }) => props.borderWidth === 2);
		expect(frames.length, label).toBeLessThan(2);
		const blocks = parse(await savedHtml());
		expect(
			blocks.map(({ isValid }) => isValid),
			label,
		).toEqual([true, true]);
	});
	expect(added).toContain('Paragraph block');
});

scenario('lets a finger reach all that a new post shows, and each block, selected or not', () =>
	tourBlocks((place) => expect([...illegible(), ...misplaced()], place).toEqual([])),
);

scenario('draws a post that holds every block, and hands it back letter for letter', async () => {
	await open('', everything);
	const html = postOf(...samples().map((sample) => sample.html));
	await open(html, everything);

	// Scrolls to the end step by step, because only rows near the screen are mounted.
	let last;
	for (let end; (end = lastRow()) !== last; last = end) {
		expect([...illegible(), ...misplaced()]).toEqual([]);
		await reveal(end);
		await wait(500);
	}
	expect(last?.props.accessibilityLabel).toContain(`Row ${parse(html).length}`);
	expect(await handOver()).toMatchObject({ html, changed: false });
});
