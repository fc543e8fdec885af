import { isShallowEqualObjects } from '@veltrane/is-shallow-equal';

import type { Logger } from './logger';
import { getTextPiecesSplitOnWhitespace, getTextWithCollapsedWhitespace } from './white-space';

export type AttributePair = readonly [name: string, value: string];

/** The attributes that only need to be present, and whose values mean nothing. */
const BOOLEAN_ATTRIBUTES = (
	'allowfullscreen allowpaymentrequest allowusermedia async autofocus autoplay checked controls default defer ' +
	'disabled download formnovalidate hidden ismap itemscope loop multiple muted nomodule novalidate open ' +
	'playsinline readonly required reversed selected typemustmatch'
).split(' ');

/** The attributes that have a meaning even if their value is empty. */
const ENUMERATED_ATTRIBUTES = (
	'autocapitalize autocomplete charset contenteditable crossorigin decoding dir draggable enctype formenctype ' +
	'formmethod http-equiv inputmode kind method preload scope shape spellcheck translate type wrap'
).split(' ');

const MEANINGFUL_WHEN_EMPTY = new Set([...BOOLEAN_ATTRIBUTES, ...ENUMERATED_ATTRIBUTES]);

type Comparer = (actual: string, expected: string) => boolean;

/** Compares the values of some attributes by their meaning. The values of all others must be identical. */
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

/** Returns the attributes without those that have no effect because their value is empty. */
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

/** Matches a `url()` in CSS, with the white space and quotes that may surround the address. */
const ADDRESS = /url ?\( ?(?:"([^"]*)"|'([^']*)'|([^"'()]*?)) ?\)/g;

const withBareAddresses = (css: string): string =>
	getTextWithCollapsedWhitespace(css).replace(
		ADDRESS,
		(_, double = '', single = '', plain = '') => `url(${double}${single}${plain})`,
	);

const withNormalizedLengths = (value: string): string =>
	getTextPiecesSplitOnWhitespace(value).map(getNormalizedLength).join(' ');

/** Returns the declarations of a `style` attribute, with their values in a uniform spelling. */
export function getStyleProperties(text: string): Record<string, string> {
	// Quotes around addresses are removed before the text is split. So a semicolon in an address has the same
	// effect with quotes and without.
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

/** Returns a CSS value in the spelling in which values are compared. @public */
export const getNormalizedStyleValue = (value: string): string =>
	withNormalizedLengths(withBareAddresses(value));

/**
 * Returns a length in a uniform spelling: zero without a unit, and a fraction with a zero before the point.
 * @public
 */
export function getNormalizedLength(piece: string): string {
	if (parseFloat(piece) === 0) return '0';
	return piece.startsWith('.') ? `0${piece}` : piece;
}
