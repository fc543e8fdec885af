const WHITE_SPACE = /[\t\n\r\v\f ]+/;
const ONLY_WHITE_SPACE = /^[\t\n\r\v\f ]*$/;

export const isWhiteSpace = (text: string): boolean => ONLY_WHITE_SPACE.test(text);

export const getTextPiecesSplitOnWhitespace = (text: string): string[] =>
	text.trim().split(WHITE_SPACE);

export const getTextWithCollapsedWhitespace = (text: string): string =>
	getTextPiecesSplitOnWhitespace(text).join(' ');
