import type { Random } from './random';

const DEBRIS = [
	'<',
	'>',
	'"',
	'}',
	'{"',
	'-->',
	'<!--',
	'<!-- vt:paragraph -->',
	'<!-- /vt:group -->',
	'<!-- vt:image {"id":1,',
	'</p>',
	'<p>',
	'<b>',
	'<table><div>',
	'&',
	'&#x80;',
	'\\',
	'\0',
	'\r\n',
	'\u00a0',
	'\ud83d',
	'\udc00',
];

/** Returns the text with pieces removed, repeated, moved and inserted, as faulty tools and connections do it. */
export function damage(text: string, random: Random): string {
	const place = () => random.below(text.length + 1);
	for (let times = 1 + random.below(6); times > 0; times--) {
		const [from, to] = [place(), place()].sort((a, b) => a - b) as [number, number];
		const piece = text.slice(from, Math.min(to, from + 200));
		switch (random.below(5)) {
			case 0:
				text = text.slice(0, from) + text.slice(from + piece.length);
				break;
			case 1:
				text = text.slice(0, to) + piece + text.slice(to);
				break;
			case 2:
				text = text.slice(from);
				break;
			case 3:
				text = text.slice(0, to);
				break;
			default:
				text = text.slice(0, from) + random.pick(DEBRIS) + text.slice(from);
		}
	}
	return text;
}

/**
 * Returns the text with some of its block comments removed, repeated or swapped, or with broken JSON in them.
 */
export function damageDelimiters(text: string, random: Random): string {
	// Every second piece is a block comment.
	const pieces = text.split(/(<!-- \/?vt:.*?-->)/);
	const pick = () => 1 + 2 * random.below((pieces.length - 1) / 2);
	for (let times = 1 + random.below(3); times > 0; times--) {
		const [at, other] = [pick(), pick()];
		const delimiter = pieces[at]!;
		switch (random.below(6)) {
			case 0:
			case 1:
				pieces[at] = '';
				break;
			case 2:
				pieces[at] = `${delimiter}\n${delimiter}`;
				break;
			case 3:
				[pieces[at], pieces[other]] = [pieces[other]!, delimiter];
				break;
			case 4:
				pieces[other] += delimiter;
				break;
			default:
				pieces[at] = delimiter.replace(random.pick([/"/, /\}/, /:(?=["\d{])/, /\/(?=-->)/]), '');
		}
	}
	return pieces.join('');
}
