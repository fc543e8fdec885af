import type { MarquetFormat } from '@veltrane/host/marquet';
import { expect, test } from 'vitest';

import {
	closeContent,
	lengthOf,
	pointAt,
	positionOf,
	readContent,
	removeText,
	replaceText,
	writeContent,
} from './content';
import { elementsForTyping } from './formats';

/**
 * Returns a source of random numbers that repeats them for the same seed, so that a failure can be
 * reproduced.
 */
function random(seed: number) {
	let state = seed;
	return (below: number) => {
		state = (state * 48271) % 2147483647;
		return state % below;
	};
}

const tags = { strong: 'bold', em: 'italic', s: 'strikethrough' } as const;

/** Returns each character of a field, followed by the names of its formats. */
function characters(root: Element): string[] {
	const found: string[] = [];
	const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
	while (walker.nextNode()) {
		const node = walker.currentNode as Text;
		const formats = Object.entries(tags)
			.filter(([tag]) => node.parentElement!.closest(tag))
			.map(([, format]) => format);
		found.push(...[...node.data].map((character) => [character, ...formats].join()));
	}
	return found;
}

test.each([1, 2, 3, 4, 5])(
	'any edits leave the text and formats that they should (seed %i)',
	(seed) => {
		const next = random(seed);
		const field = document.createElement('div');
		let expected: string[] = [];
		for (let step = 0; step < 300; step++) {
			const start = next(expected.length + 1);
			if (next(3)) {
				const formats = (Object.values(tags) as MarquetFormat[]).filter(() => next(2));
				const text = ['a', 'bc', '\n'][next(3)]!;
				replaceText(field, start, start, text, elementsForTyping(formats, undefined));
				expected = expected.toSpliced(
					start,
					0,
					...[...text].map((letter) => [letter, ...formats].join()),
				);
			} else {
				const end = Math.min(expected.length, start + next(6));
				removeText(field, start, end);
				expected = expected.toSpliced(start, end - start);
			}
			closeContent(field);

			expect(characters(field), `after step ${step}`).toEqual(expected);
			expect(lengthOf(field)).toBe(expected.length);
			const position = next(expected.length + 1);
			expect(positionOf(field, ...pointAt(field, position))).toBe(position);
			const again = document.createElement('div');
			again.append(readContent(writeContent(field)));
			expect(writeContent(again)).toBe(writeContent(field));
			expect(field.querySelector(':is(strong, em, s):empty')).toBeNull();
		}
	},
);

test('what shows nothing has no position, and stays when the letters beside it go', () => {
	const field = document.createElement('div');
	field.append(readContent('See <!-- c --><a id="note"></a>the<script>x</script> <svg>y</svg>'));
	expect(lengthOf(field)).toBe(9);
	removeText(field, 4, 7);
	expect(writeContent(field)).toBe(
		'See <!-- c --><a id="note"></a><script>x</script> <svg>y</svg>',
	);
});

test('the last line keeps its place when the browser itself removes its letters', () => {
	const field = document.createElement('div');
	field.append(readContent('a<br>b'));
	closeContent(field);
	(field.firstChild as Text).deleteData(2, 1);
	expect(field.innerHTML).toBe('a\n<br>');
	expect(writeContent(field)).toBe('a<br>');
});
