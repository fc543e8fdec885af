import { applyFormat, removeFormat } from '../formats/apply-format';
import { insert, insertObject } from '../editing/insert';
import { plainValue } from '../value';
import type { RichTextFormat, RichTextValue } from '../value';
import { bold, italic, link } from './marked';

/**
 * Returns a function for random numbers from 0 up to but not including `end`. The same seed gives the same
 * numbers.
 */
export function createRandom(seed: number): (end: number) => number {
	let state = seed;
	return (end) => {
		state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
		return (state >>> 8) % end;
	};
}

const TEXTS = [
	...[
		'a',
		'word',
		'two words',
		' ',
		'  ',
		'\n',
		'\n\n',
		'&',
		'&amp;',
		'&copy',
		'<b>',
		'"',
		'</em>',
	],
	...['\u00A0', '\u0086', '\u{1F600}', 'é', '日本'],
];

const FORMATS: RichTextFormat[] = [
	bold,
	italic,
	link('https://example.org/?a=1&copy=2&lt;"x"'),
	link('#top'),
	{ type: 'core/link', attributes: { url: '#top', class: 'button', 'data-id': '7' } },
	{ type: 'core/text-color', attributes: { style: 'color:red', class: 'has-red-color' } },
	{ type: 'sub' },
	{ type: 'span', attributes: { lang: 'fr', title: '' } },
];

const OBJECTS: RichTextFormat[] = [
	{ type: 'img', attributes: { src: 'a.png', alt: '' } },
	{ type: 'span', attributes: { id: 'here' }, innerHTML: '' },
	{ type: '#comment', innerHTML: ' aside ' },
];

/** Returns a value after some dozens of random edits. `check` is called with the value after each edit. */
export function randomValue(
	random: (end: number) => number,
	check: (value: RichTextValue) => void = () => {},
): RichTextValue {
	const pick = <T>(choices: readonly T[]): T => choices[random(choices.length)]!;
	let value = plainValue('');
	for (let edits = 10 + random(40); edits > 0; edits--) {
		const start = random(value.text.length + 1);
		const end = start + random(Math.min(12, value.text.length + 1 - start));
		switch (random(6)) {
			case 0:
			case 1:
				value = insert(value, pick(TEXTS), start, start);
				break;
			case 2:
				value = random(4)
					? insertObject(value, pick(OBJECTS), start, start)
					: insert(value, '', start, end);
				break;
			case 3:
			case 4:
				value = applyFormat(value, pick(FORMATS), start, end);
				break;
			default:
				value = removeFormat(value, pick(FORMATS).type, start, end);
		}
		check(value);
	}
	const { text, formats, replacements } = value;
	return { text, formats, replacements };
}
