import { isShallowEqualObjects } from '@veltrane/is-shallow-equal';

import type { Logger } from './logger';
import { getTextPiecesSplitOnWhitespace, getTextWithCollapsedWhitespace } from './white-space';

export type AttributePair = readonly [name: string, value: string];

/** Count by being there: their values say nothing. */
const BOOLEAN_ATTRIBUTES = (
	'allowfullscreen allowpaymentrequest allowusermedia async autofocus autoplay checked controls default defer ' +
	'disabled download formnovalidate hidden ismap itemscope loop multiple muted nomodule novalidate open ' +
	'playsinline readonly required reversed selected typemustmatch'
).split(' ');

/** Mean something even when they are empty. */
const ENUMERATED_ATTRIBUTES = (
	'autocapitalize autocomplete charset contenteditable crossorigin decoding dir draggable enctype formenctype ' +
	'formmethod http-equiv inputmode kind method preload scope shape spellcheck translate type wrap'
).split(' ');

const MEANINGFUL_WHEN_EMPTY = new Set([...BOOLEAN_ATTRIBUTES, ...ENUMERATED_ATTRIBUTES]);

type Comparer = (actual: string, expected: string) => boolean;

/** How the values of some attributes are compared; those of all others must be identical. */
export const isEqualAttributesOfName: Readonly<Record<string, Comparer>> = {
	class: (actual, expected) => {
		const [actualNames, expectedNames] = [actual, expected].map(getTextPiecesSplitOnWhitespace);
		return holdsAll(actualNames!, expectedNames!) && holdsAll(expectedNames!, actualNames!);
	},
	style: (actual, expected) =>
		isShallowEqualObjects(getStyleProperties(actual), getStyleProperties(expected)),
	...Object.fromEntries(BOOLEAN_ATTRIBUTES.map((name) => [name, () => true])),
};

function holdsAll(names: readonly string[], wanted: readonly string[]): boolean {
	const held = new Set(names);
	return wanted.every((name) => held.has(name));
}

/** The attributes that a tag would not be the same without. */
export function getMeaningfulAttributePairs(pairs: readonly AttributePair[]): AttributePair[] {
	return pairs.filter(
		([name, value]) => value || name.startsWith('data-') || MEANINGFUL_WHEN_EMPTY.has(name),
	);
}

export function isEqualTagAttributePairs(
	actual: readonly AttributePair[],
	expected: readonly AttributePair[],
	logger: Logger,
): boolean {
	if (actual.length !== expected.length) {
		logger.warning('Expected attributes %o, instead saw %o.', expected, actual);
		return false;
	}
	const wanted = new Map(expected.map(([name, value]) => [name.toLowerCase(), value]));
	for (const [name, value] of actual) {
		const key = name.toLowerCase();
		const wantedValue = wanted.get(key);
		if (wantedValue === undefined) {
			logger.warning('Encountered unexpected attribute `%s`.', name);
			return false;
		}
		const isEqual = Object.hasOwn(isEqualAttributesOfName, key)
			? isEqualAttributesOfName[key]!(value, wantedValue)
			: value === wantedValue;
		if (!isEqual) {
			logger.warning('Expected attribute `%s` of value `%s`, saw `%s`.', name, wantedValue, value);
			return false;
		}
	}
	return true;
}

/** An address in CSS with nothing round it, or with the blanks and quotes that mean nothing. */
const ADDRESS = /url ?\( ?(?:"([^"]*)"|'([^']*)'|([^"'()]*?)) ?\)/g;

const withBareAddresses = (css: string): string =>
	getTextWithCollapsedWhitespace(css).replace(
		ADDRESS,
		(_, double = '', single = '', plain = '') => `url(${double}${single}${plain})`,
	);

const withNormalizedLengths = (value: string): string =>
	getTextPiecesSplitOnWhitespace(value).map(getNormalizedLength).join(' ');

/** The declarations of a style attribute, their values in one spelling. */
export function getStyleProperties(text: string): Record<string, string> {
	// Bare before they are divided: a semicolon in an address does the same to it with quotes and without.
	return Object.fromEntries(
		withBareAddresses(text)
			.replace(/;$/, '')
			.split(';')
			.map((declaration) => {
				const [name = '', ...value] = declaration.split(':');
				return [name.trim(), withNormalizedLengths(value.join(':'))];
			}),
	);
}

/** One value of a style in the spelling in which values are compared. @public */
export const getNormalizedStyleValue = (value: string): string =>
	withNormalizedLengths(withBareAddresses(value));

/** Zero needs no unit, and a fraction begins with a zero. @public */
export function getNormalizedLength(piece: string): string {
	if (parseFloat(piece) === 0) return '0';
	return piece.startsWith('.') ? `0${piece}` : piece;
}
