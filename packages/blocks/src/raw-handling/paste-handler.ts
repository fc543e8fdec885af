import { getPhrasingContentSchema, removeInvalidHTML } from '@veltrane/html';
import { parse } from '../parse/parse';
import { hasBlockSupport } from '../registration/registry';
import { getBlockContent } from '../serialize/serialize';
import type { Block } from '../types';
import { getBlockContentSchema } from './content-schema';
import {
	collapseWhitespace,
	convertMoreComments,
	convertOfficeListParagraphs,
	convertParagraphBreakSpans,
	deepFilterHTML,
	dropComments,
	dropDocsGuidIds,
	dropEmptyParagraphs,
	dropScriptAndStyle,
	dropTrailingBreak,
	fixPastedImages,
	groupDivContent,
	groupQuoteContent,
	replaceFramesWithSource,
	simplifyInlineFormatting,
	tidyLists,
	wrapInFigures,
} from './filters';
import { groupIntoParagraphs } from './group-into-paragraphs';
import { htmlToBlocks } from './html-to-blocks';
import { cleanInlineHTML, isInlineOnlyHTML } from './inline';
import { convertMarkdown } from './markdown';
import { splitShortcodes } from './split-shortcodes';

/** What was pasted, and where. */
export interface PasteRequest {
	HTML?: string;
	plainText?: string;
	/** Whether it goes into the text, becomes blocks, or whatever suits it. */
	mode?: 'AUTO' | 'INLINE' | 'BLOCKS';
	/** The tag of the text that it is pasted into. */
	tagName?: string;
	[other: string]: unknown;
}

const FILTERS = [
	dropDocsGuidIds,
	convertOfficeListParagraphs,
	dropScriptAndStyle,
	tidyLists,
	fixPastedImages,
	simplifyInlineFormatting,
	convertMoreComments,
	dropComments,
	replaceFramesWithSource,
	wrapInFigures,
	groupQuoteContent(),
	groupDivContent,
];

/** Takes away what systems put around HTML on their clipboards. */
const unwrapClipboard = (html: string): string =>
	html
		.replace(/<meta[^>]+>/g, '')
		.replace(/^\s*<html[^>]*>\s*<body[^>]*>(?:\s*<!--\s*StartFragment\s*-->)?/i, '')
		.replace(/(?:<!--\s*EndFragment\s*-->\s*)?<\/body>\s*<\/html>\s*$/i, '');

/** Whether nothing but line breaks is marked up. */
export const isPlain = (html: string): boolean => !/<(?!br[ />])/i.test(html);

const trimLines = (text: string): string => text.replace(/^\n+|\n+$/g, '');

function toBlocks(pieces: readonly (string | Block)[]): Block[] {
	const blockSchema = getBlockContentSchema('paste');
	const schema = { ...blockSchema, ...getPhrasingContentSchema('paste') };
	return pieces.flatMap((piece) => {
		if (typeof piece !== 'string') {
			return piece;
		}
		const filtered = deepFilterHTML(piece, FILTERS, blockSchema);
		const grouped = groupIntoParagraphs(removeInvalidHTML(filtered, schema));
		const tidied = deepFilterHTML(
			grouped,
			[collapseWhitespace, dropTrailingBreak, dropEmptyParagraphs],
			blockSchema,
		);
		return htmlToBlocks(tidied, pasteHandler);
	});
}

/** The text of a single block that would rather go into the line where the caret stands. */
function getInlineText(blocks: readonly Block[], plainText: string): string | undefined {
	const [block] = blocks;
	const text = trimLines(plainText);
	const isLine =
		block !== undefined &&
		blocks.length === 1 &&
		hasBlockSupport(block.name, '__unstablePasteTextInline', false) &&
		text !== '' &&
		!text.includes('\n');
	return isLine
		? trimLines(removeInvalidHTML(getBlockContent(block), getPhrasingContentSchema('paste')))
		: undefined;
}

/** What a paste becomes: blocks, or HTML that goes into the text. */
export function pasteHandler({
	HTML = '',
	plainText = '',
	mode = 'AUTO',
	tagName,
}: PasteRequest): Block[] | string {
	const unwrapped = unwrapClipboard(HTML);
	const content = unwrapped || plainText;
	if (mode !== 'INLINE' && content.includes('<!-- vt:')) {
		return parse(content);
	}
	const html = deepFilterHTML(unwrapped.normalize(), [convertParagraphBreakSpans]);
	const isText = plainText !== '' && (html === '' || isPlain(html));
	const working = isText ? (plainText.trim() ? convertMarkdown(plainText) : plainText) : html;
	const pieces = splitShortcodes(working);
	const hasShortcodes = pieces.length > 1;
	const isOneLine =
		isText &&
		!hasShortcodes &&
		!plainText.includes('\n') &&
		!plainText.startsWith('<p>') &&
		working.startsWith('<p>');
	const isAuto = mode === 'AUTO';
	const goesIntoLine =
		mode === 'INLINE' ||
		(isAuto && (isOneLine || (!hasShortcodes && isInlineOnlyHTML(working, tagName))));
	if (goesIntoLine) {
		return cleanInlineHTML(working);
	}
	const blocks = toBlocks(pieces);
	return (isAuto ? getInlineText(blocks, plainText) : undefined) ?? blocks;
}
