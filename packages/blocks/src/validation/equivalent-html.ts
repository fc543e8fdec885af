import { decodeEntities, type HtmlToken, tokenize } from '@veltrane/html';

import { getMeaningfulAttributePairs, isEqualTagAttributePairs } from './equivalent-attributes';
import { createLogger, type Logger } from './logger';
import { getTextWithCollapsedWhitespace, isWhiteSpace } from './white-space';

type TokenOfType<Type extends HtmlToken['type']> = HtmlToken & { type: Type };
type TextToken = TokenOfType<'Chars' | 'Comment'>;

/** The tokens of an HTML text. `at` is the index of the next token to compare. */
export interface TokenList {
	readonly tokens: readonly HtmlToken[];
	at: number;
}

const CHARACTER_REFERENCE = /^(?:[\da-z]+|#\d+|#x[\da-f]+)$/i;

/** Whether a character reference, given without "&" and ";", has a valid form. */
export const isValidCharacterReference = (reference: string): boolean =>
	CHARACTER_REFERENCE.test(reference);

/** Decodes character references for the tokenizer. `parse` returns undefined if the reference can't be valid. */
export class DecodeEntityParser {
	parse(reference: string): string | undefined {
		return isValidCharacterReference(reference) ? decodeEntities(`&${reference};`) : undefined;
	}
}

/**
 * Whether two HTML texts mean the same. White space, the spelling of characters, the order of attributes and
 * empty captions don't matter. The logger receives the first difference.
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
		// A self-closing tag means the same as a start tag with an end tag right after it.
		if (isClosedByToken(actualToken, expected.tokens[expected.at])) expected.at++;
		else if (isClosedByToken(expectedToken, actual.tokens[actual.at])) actual.at++;
	}
	const left = getNextNonWhitespaceToken(expected);
	if (left) logger.warning('Expected %o, instead saw end of content.', left);
	return !left;
}

/** Matches a caption without text. Earlier editors saved one if the caption contained nothing or only a tab. */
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

/** Moves past the next token that isn't white space, and returns it. */
export function getNextNonWhitespaceToken(list: TokenList): HtmlToken | undefined {
	let token = list.tokens[list.at++];
	while (token?.type === 'Chars' && isWhiteSpace(token.chars)) token = list.tokens[list.at++];
	return token;
}

/** Whether the token is a self-closing tag that is followed by an end tag nevertheless. */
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

/** Compares two tokens of the same type. There is no comparison for end tags, which always match. */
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
