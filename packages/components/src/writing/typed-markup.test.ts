import { expect, it } from 'vitest';
import { straighten } from './typed-markup';

/** Plays changes of a field, in which "|" is the caret. */
const play = (first: string, ...changes: string[]) =>
	changes.reduce(
		(before, now) => straighten(before, now.replace('|', ''), now.indexOf('|')),
		first,
	);

it.each([
	[
		'opens and closes an attribute',
		'<a href=',
		['<a href=“|', '<a href="x|', '<a href="x”|'],
		'<a href="x"',
	],
	['begins a comment', '<!-', ['<!—|'], '<!--'],
	['begins a comment where the second hyphen came first', '<!-', ['<!--|', '<!—|'], '<!--'],
	[
		'ends a comment',
		'<!-- vt:more -',
		['<!-- vt:more —|', '<!-- vt:more -->|'],
		'<!-- vt:more -->',
	],
	[
		'fills in a shortcode',
		'<p>[gallery ids=',
		[
			'<p>[gallery ids=“|',
			'<p>[gallery ids="1|',
			'<p>[gallery ids="1”|',
			'<p>[gallery ids="1"] “|',
		],
		'<p>[gallery ids="1"] “',
	],
	['replaces what was selected', '<a id="old">', ['<a id=„|">'], '<a id="">'],
	[
		'catches up with a field that was typed on in',
		'<a id=</a>',
		['“|', '“x|', '“x”|', '“x”>|', '“x”>“|', '“x”>“A|'].map((typed) => `<a id=${typed}</a>`),
		'<a id="x">“A</a>',
	],
])('%s', (_, first, changes, typed) => {
	expect(play(first, ...changes)).toBe(typed);
});

it.each([
	['words', '<p>', '<p>“|'],
	['words that had a straight quote', '<p>"</p>', '<p>“|</p>'],
	['a dash between words', '<p>a-', '<p>a—|'],
	['words in brackets', '<p>[see ', '<p>[see “|'],
	['a comparison', '<p>1 < 2 ', '<p>1 < 2 “|'],
	['a dash from the keyboard', '<img alt="a', '<img alt="a—|'],
	['what was pasted', '<img ', '<img title="“A”"|'],
	['what stood there before', '<img alt="“A”">', '<img alt="“A”" |>'],
	['what is left after a deletion', '<img alt="“A”s">', '<img alt="“A”|">'],
])('keeps %s', (_, before, now) => {
	expect(play(before, now)).toBe(now.replace('|', ''));
});
