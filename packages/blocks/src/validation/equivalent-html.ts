import { decodeEntities, type HtmlToken, tokenize } from '@veltrane/html';

import { getMeaningfulAttributePairs, isEqualTagAttributePairs } from './equivalent-attributes';
import { createLogger, type Logger } from './logger';
import { getTextWithCollapsedWhitespace, isWhiteSpace } from './white-space';

type StartTag = HtmlToken & { type: 'StartTag' };
type TextToken = HtmlToken & { type: 'Chars' | 'Comment' };

const CHARACTER_REFERENCE = /^(?:[\da-z]+|#\d+|#x[\da-f]+)$/i;

/** What a reference, given without "&" and ";", stands for; nothing for one that can't be valid. */
const decodeReference = (reference: string): string | undefined =>
	CHARACTER_REFERENCE.test(reference) ? decodeEntities(`&${reference};`) : undefined;

/**
 * Whether two HTML texts mean the same: white space, the spelling of characters and the order of
 * attributes don't count. The logger hears of the first difference.
 */
export function isEquivalentHTML(
	actual: string,
	expected: string,
	logger: Logger = createLogger(),
): boolean {
	if (actual === expected) return true;
	const [actualTokens, expectedTokens] = [read(actual, logger), read(expected, logger)];
	if (!actualTokens || !expectedTokens) return false;

	let actualToken: HtmlToken | undefined;
	while ((actualToken = actualTokens.next())) {
		const expectedToken = expectedTokens.next();
		if (!expectedToken) {
			logger.warning('Expected end of content, instead saw %o.', actualToken);
			return false;
		}
		if (!isEquivalentToken(actualToken, expectedToken, logger)) return false;
		// A tag that closes itself means the same as one that its end tag follows.
		if (!(closesItself(actualToken) && expectedTokens.skipEndOf(actualToken))) {
			if (closesItself(expectedToken)) actualTokens.skipEndOf(expectedToken);
		}
	}
	const left = expectedTokens.next();
	if (left) logger.warning('Expected %o, instead saw end of content.', left);
	return !left;
}

function read(html: string, logger: Logger): TokenReader | undefined {
	try {
		return new TokenReader(tokenize(html, decodeReference));
	} catch {
		logger.warning('Malformed HTML detected: %s', html);
		return undefined;
	}
}

class TokenReader {
	private at = 0;

	constructor(private readonly tokens: readonly HtmlToken[]) {}

	/** The next token that is more than white space. */
	next(): HtmlToken | undefined {
		let token = this.tokens[this.at++];
		while (token?.type === 'Chars' && isWhiteSpace(token.chars)) token = this.tokens[this.at++];
		return token;
	}

	/** Passes over the tag's end when that follows directly. */
	skipEndOf({ tagName }: StartTag): boolean {
		const token = this.tokens[this.at];
		if (token?.type !== 'EndTag' || token.tagName !== tagName) return false;
		this.at++;
		return true;
	}
}

const closesItself = (token: HtmlToken): token is StartTag =>
	token.type === 'StartTag' && token.selfClosing;

/** End tags match by being end tags. */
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
	if (actual.type === 'StartTag') return isEquivalentTag(actual, expected as StartTag, logger);
	return actual.type === 'EndTag' || isEquivalentText(actual, expected as TextToken, logger);
}

function isEquivalentTag(actual: StartTag, expected: StartTag, logger: Logger): boolean {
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
}

function isEquivalentText(actual: TextToken, expected: TextToken, logger: Logger): boolean {
	const isEqual =
		actual.chars === expected.chars ||
		getTextWithCollapsedWhitespace(actual.chars) === getTextWithCollapsedWhitespace(expected.chars);
	if (!isEqual) logger.warning('Expected text `%s`, saw `%s`.', expected.chars, actual.chars);
	return isEqual;
}
