import { type Comparison, compare, compareGrowth } from '@veltrane/bench';
import { createPost } from '@veltrane/blocks/testing';
import { count } from '../src/word-count/count';
import { countHTML } from '../src/word-count/count-post';

export function benchWordCount(): Comparison[] {
	const post = createPost({ seed: 1, blocks: 1000 });
	const countBoth = (html: string) => count(html) + count(html, 'characters_including_spaces');
	let keys = 0;
	return [
		compareGrowth('Count a post', (size) => post.slice(0, size), countBoth),
		...['<!--', '<a ', '&a', 'é '].map((piece) =>
			compareGrowth(`Count "${piece}"`, (size) => piece.repeat(size / piece.length), countBoth),
		),
		compare({
			label: 'Count 1,000 blocks as text after a key stroke / anew',
			ours: () => countHTML(post.replace('<p>', `<p>${keys++}`)),
			yardstick: () => countBoth(post),
			limit: 0.2,
		}),
	];
}
