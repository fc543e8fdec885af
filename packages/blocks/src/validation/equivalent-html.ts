import { decodeEntities, type HtmlToken, tokenize } from '@veltrane/html';

import { getMeaningfulAttributePairs, isEqualTagAttributePairs } from './equivalent-attributes';
import { createLogger, type Logger } from './logger';
import { getTextWithCollapsedWhitespace, isWhiteSpace } from './white-space';

type TokenOfType<Type extends HtmlToken['type']> = HtmlToken & { type: Type };
type TextToken = TokenOfType<'Chars' | 'Comment'>;

/** What is left to compare of a text, from `at` on. */
export interface TokenList {
	readonly tokens: readonly HtmlToken[];
	at: number;
}

const CHARACTER_REFERENCE = /^(?:[\da-z]+|#\d+|#x[\da-f]+)$/i;

/** Whether a reference, given without "&" and ";", may stand for characters. */
export const isValidCharacterReference = (reference: string): boolean =>
	CHARACTER_REFERENCE.test(reference);

/** Tells a tokenizer what character references stand for; nothing for one that can't be valid. */
export class DecodeEntityParser {
	parse(reference: string): string | undefined {
		return isValidCharacterReference(reference) ? decodeEntities(`&${reference};`) : undefined;
	}
}

/**
 * Whether two HTML texts mean the same: white space, the spelling of characters and the order of
 * attributes don't count, nor do captions that say nothing. The logger hears of the first difference.
 */
export function isEquivalentHTML(
	actualHTML: string,
	expectedHTML: string,
	logger: Logger = createLogger(),
): boolean {
	if (actualHTML === expectedHTML) return true;
	const [actual, expected] = [read(actualHTML, logger), read(expectedHTML, logger)];
	if (!actual || !expected) return false;

	let actualToken: HtmlToken | undefined;
	while ((actualToken = getNextNonWhitespaceToken(actual))) {
		const expectedToken = getNextNonWhitespaceToken(expected);
		if (!expectedToken) {
			logger.warning('Expected end of content, instead saw %o.', actualToken);
			return false;
		}
		if (!isEquivalentToken(actualToken, expectedToken, logger)) return false;
		// A tag that closes itself means the same as one that its end tag follows.
		if (isClosedByToken(actualToken, expected.tokens[expected.at])) expected.at++;
		else if (isClosedByToken(expectedToken, actual.tokens[actual.at])) actual.at++;
	}
	const left = getNextNonWhitespaceToken(expected);
	if (left) logger.warning('Expected %o, instead saw end of content.', left);
	return !left;
}

/** Earlier editors wrote one for a caption in which only a tab or nothing stood. */
const EMPTY_CAPTION = /<figcaption\b[^>]*>\s*<\/figcaption>/g;

function read(html: string, logger: Logger): TokenList | undefined {
	try {
		const text = html.replace(EMPTY_CAPTION, '');
		return { tokens: tokenize(text, new DecodeEntityParser()), at: 0 };
	} catch {
		logger.warning('Malformed HTML detected: %s', html);
		return undefined;
	}
}

/** Takes the next token that is more than white space. */
export function getNextNonWhitespaceToken(list: TokenList): HtmlToken | undefined {
	let token = list.tokens[list.at++];
	while (token?.type === 'Chars' && isWhiteSpace(token.chars)) token = list.tokens[list.at++];
	return token;
}

/** Whether the token is a tag that closes itself, and the next one its end tag all the same. */
export const isClosedByToken = (token: HtmlToken, next: HtmlToken | undefined): boolean =>
	token.type === 'StartTag' &&
	token.selfClosing &&
	next?.type === 'EndTag' &&
	next.tagName === token.tagName;

function isEquivalentToken(actual: HtmlToken, expected: HtmlToken, logger: Logger): boolean {
	if (actual.type !== expected.type) {
		logger.warning(
			'Expected token of type `%s` (%o), instead saw `%s` (%o).',
			expected.type,
			expected,
			actual.type,
			actual,
		);
		return false;
	}
	return isEqualTokensOfType[actual.type]?.(actual as never, expected as never, logger) ?? true;
}

/** How two tokens of a type are compared. End tags match by being end tags. */
export const isEqualTokensOfType: {
	readonly [Type in HtmlToken['type']]?: (
		actual: TokenOfType<Type>,
		expected: TokenOfType<Type>,
		logger: Logger,
	) => boolean;
} = {
	StartTag(actual, expected, logger) {
		if (actual.tagName.toLowerCase() !== expected.tagName.toLowerCase()) {
			const { tagName } = expected;
			logger.warning('Expected tag name `%s`, instead saw `%s`.', tagName, actual.tagName);
			return false;
		}
		return isEqualTagAttributePairs(
			getMeaningfulAttributePairs(actual.attributes),
			getMeaningfulAttributePairs(expected.attributes),
			logger,
		);
	},
	Chars: isEquivalentTextTokens,
	Comment: isEquivalentTextTokens,
};

/** Whether two texts differ in nothing but white space. */
export function isEquivalentTextTokens(
	actual: TextToken,
	expected: TextToken,
	logger: Logger = createLogger(),
): boolean {
	const isEqual =
		actual.chars === expected.chars ||
		getTextWithCollapsedWhitespace(actual.chars) === getTextWithCollapsedWhitespace(expected.chars);
	if (!isEqual) logger.warning('Expected text `%s`, saw `%s`.', expected.chars, actual.chars);
	return isEqual;
}
