/*
 * Measures whether the editor's memory grows over ten rounds of work, either on ten large posts or
 * on ten edits of one post's HTML. Each round ends with a wait, resetHost and then a heap reading,
 * so that neither pending work nor the host's copies count.
 */
import {
	expect,
	fill,
	find,
	handOver,
	heapSize,
	host,
	open,
	paragraphs,
	postOf,
	resetHost,
	scenario,
	tapInto,
	type,
	unmount,
	wait,
} from '@veltrane/phone';
import { createPost } from '@veltrane/blocks/testing/post';

scenario('keeps nothing of closed posts', async () => {
	const sizes: number[] = [];
	for (let post = 1; post <= 10; post++) {
		const text = `Post ${post}`;
		await open(postOf(paragraphs(text), createPost({ seed: post, blocks: 999 })));
		await tapInto(text);
		await type('abc');
		await handOver();
		unmount();
		await wait(2500);
		// Drops the posts that the simulated host has received, so that only the editor's memory is measured.
		resetHost();
		sizes.push(heapSize());
	}
	// Compares the tenth reading with the second, so growth during the first round doesn't count.
	expect(sizes[9]! - sizes[1]!).toBeLessThan(1);
});

scenario('keeps of each change in the HTML only what changed', async () => {
	const blocks = createPost({ seed: 1, blocks: 999 });
	const sizes: number[] = [];
	await open(blocks);
	for (let change = 1; change <= 10; change++) {
		host.send('toggleHTMLMode');
		await wait(500);
		await fill(find('html-view-content'), postOf(paragraphs(`Change ${change}`), blocks));
		host.send('toggleHTMLMode');
		await wait(1500);
		resetHost();
		sizes.push(heapSize());
	}
	expect(sizes[9]! - sizes[1]!).toBeLessThan(1);
});
