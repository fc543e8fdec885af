/*
 * Pairs parsing and serializing of generated posts with a yardstick and a limit, and hands each
 * pair to `compare`. The inputs are built once, before the closures that share them. Most
 * yardsticks parse the same markup with htmlparser2 alone.
 */
import { compare } from '@veltrane/bench';
import { parseDocument } from 'htmlparser2';

import { cloneBlock, parse, serialize } from '../src';
import { createPost, registerTestBlocks } from '../src/testing';

/** Measures how long a long post takes to open and to save, compared with building only its document tree. */
export default function posts() {
	registerTestBlocks();
	const post = createPost({ seed: 1, blocks: 1000 });
	const longPost = createPost({ seed: 1, blocks: 10_000 });
	// One repeat has 40 characters, so 10,000 repeats make the 400 KB.
	const classicText = 'Some words in a line\nand more of them.\n\n'.repeat(10_000);
	const classicHTML = parse(classicText)[0]!.originalContent!;
	const blocks = parse(post);
	const yardstick = () => parseDocument(post);

	return [
		compare({
			label: 'Open a post of 1,000 blocks',
			ours: () => parse(post),
			yardstick,
			limit: 0.5,
		}),
		compare({ label: 'Write it untouched', ours: () => serialize(blocks), yardstick, limit: 0.2 }),
		compare({
			label: 'Write it with one block changed',
			// Only the first block is a new object; the copying counts towards the measured time.
			ours: () => serialize([cloneBlock(blocks[0]!), ...blocks.slice(1)]),
			yardstick,
			limit: 0.2,
		}),
		compare({
			label: 'Write every one of its blocks anew',
			ours: () => serialize(blocks.map((block) => cloneBlock(block))),
			yardstick,
			limit: 2,
		}),
		compare({
			label: 'Open ten times as many blocks',
			ours: () => parse(longPost),
			// The yardstick is `parse` itself: 10 × 1,000 blocks against 10,000 at once, which
			// shows growth faster than the post's length.
			yardstick: () => {
				for (let times = 0; times < 10; times++) parse(post);
			},
			limit: 1.5,
		}),
		compare({
			label: 'Open 400 KB of classic text',
			ours: () => parse(classicText),
			yardstick: () => parseDocument(classicHTML),
			limit: 3,
		}),
	];
}
