import {
	type HtmlElement,
	createBody,
	getPhrasingContentSchema,
	isBlock,
	isElement,
	isEmpty,
	isPhrasingContent,
	isText,
	removeInvalidHTML,
	removeInvalidNodes,
} from '@veltrane/html';
import { disarmBlockMarkup } from '../disarm/block-markup';
import { disarmAttributes } from '../disarm/settings';
import { parse } from '../parse/parse';
import { hasBlockSupport } from '../registration/registry';
import { getBlockContent } from '../serialize/serialize';
import type { Block } from '../types';
import { getBlockContentSchemaFromTransforms, getRawTransforms } from './content-schema';
import {
	collapseWhitespace,
	convertMoreComments,
	convertOfficeListParagraphs,
	convertParagraphBreakSpans,
	deepFilterNodes,
	dropComments,
	dropDocsGuidIds,
	dropEmptyParagraphs,
	dropScriptAndStyle,
	dropTrailingBreak,
	dropUnsafeAddresses,
	fixPastedImages,
	flattenDeepLists,
	groupDivContent,
	groupOtherCaptions,
	groupQuoteContent,
	linkPictures,
	replaceFramesWithSource,
	simplifyInlineFormatting,
	softenConvertedSpaces,
	spaceOutControls,
	spellOutTicks,
	splitFigures,
	takeFirstOfSet,
	takeFirstSource,
	tidyLists,
	unlinkFiles,
	wrapInFigures,
} from './filters';
import { groupChildren } from './group-into-paragraphs';
import { htmlToBlocks } from './html-to-blocks';
import { cleanInlineHTML, isInlineOnlyHTML, withOuterBlanks } from './inline';
import { convertMarkdown } from './markdown/convert';
import { splitShortcodes } from './split-shortcodes';

/** The pasted content, and where it's pasted. */
export interface PasteRequest {
	HTML?: string;
	plainText?: string;
	/**
	 * 'INLINE' inserts the content into the text, 'BLOCKS' creates blocks, and 'AUTO' does what suits the
	 * content.
	 */
	mode?: 'AUTO' | 'INLINE' | 'BLOCKS';
	/** The tag of the text into which the content is pasted. */
	tagName?: string;
	[other: string]: unknown;
}

const FILTERS = [
	dropDocsGuidIds,
	convertOfficeListParagraphs,
	dropScriptAndStyle,
	dropUnsafeAddresses,
	unlinkFiles,
	tidyLists,
	flattenDeepLists,
	fixPastedImages,
	takeFirstOfSet,
	takeFirstSource,
	spellOutTicks,
	spaceOutControls,
	simplifyInlineFormatting,
	convertMoreComments,
	dropComments,
	replaceFramesWithSource,
	wrapInFigures,
	groupOtherCaptions,
	splitFigures,
	linkPictures,
	groupQuoteContent(),
	groupDivContent,
];

const TIDYING = [collapseWhitespace, dropTrailingBreak, dropEmptyParagraphs];

/** Parses HTML from the clipboard, and removes what operating systems have added around it. */
function readClipboard(html: string): HtmlElement {
	// Some spreadsheets copy rows without the tag of their table. Alone, all cells would become one text.
	const isPartOfTable = /^\s*<(?:col|tbody|tr\b)/i.test(html);
	const body = createBody(isPartOfTable ? `<table>${html}</table>` : html);
	for (const node of body.childNodes) {
		const isMark = node.nodeType === 8 && /^\s*(?:Start|End)Fragment\s*$/i.test(node.nodeValue!);
		if (isMark || node.nodeName === 'META' || node.nodeName === 'TITLE') node.remove();
	}
	if (html.includes('paragraph-break')) deepFilterNodes(body, [convertParagraphBreakSpans]);
	if (html.includes('converted-space')) deepFilterNodes(body, [softenConvertedSpaces]);
	return body;
}

/** Takes the content of a single cell out of its table: who copies a cell of a spreadsheet wants its text. */
function takeOutOfCell(body: HtmlElement): void {
	const [only, another] = body.children.filter(({ nodeName }) => nodeName !== 'STYLE');
	const hasText = body.childNodes.some((node) => isText(node) && !isEmpty(node));
	if (only?.nodeName !== 'TABLE' || another || hasText) return;
	const cells = only.querySelectorAll('caption,td,th');
	if (cells.length === 1) only.replaceWith(...cells[0]!.childNodes);
}

/** Whether the content has no markup except line breaks. */
const isPlain = (body: HtmlElement): boolean =>
	body.childNodes.every((node) => isText(node) || node.nodeName === 'BR');

/**
 * Matches a tag with which HTML can end, such as a closing tag. The tag-like end of a text such as
 * "List<String>" doesn't match.
 */
const ENDS_HTML = /^<(?:[/!]|(?:br|embed|hr|img)\b)[^]*>$/i;

/** Whether an element is a form, or shows nothing but forms. */
function isForm({ nodeName, childNodes }: HtmlElement): boolean {
	if (nodeName === 'FORM') return true;
	const shown = childNodes.filter(
		(node) => !isEmpty(node) && !/^(?:LINK|SCRIPT|STYLE)$/.test(node.nodeName),
	);
	return shown.length > 0 && shown.every((node) => isElement(node) && isForm(node));
}

/** Whether a plain text is HTML as a whole, and not a text that contains a few tags. */
function isSourceCode(plainText: string): boolean {
	const text = plainText.trim();
	if (!text.startsWith('<') || !ENDS_HTML.test(text.slice(text.lastIndexOf('<')))) return false;
	// Markdown may have HTML around it. An address in angle brackets would be lost as a tag.
	if (/<https?:/i.test(text)) return false;
	const body = createBody(text);
	const first = body.firstElementChild;
	if (!first || /^<(?:!-- vt:|!doctype html|html)/i.test(text)) return first !== null;
	// The code of a form stays text: without the form's fields, their labels would make little sense.
	if (first.nodeName === 'FORM' || isForm(body)) return false;
	const isKnown = isBlock(first) || isPhrasingContent(first) || first.nodeName === 'IFRAME';
	const isWhole = first.hasAttribute('src') || text.toLowerCase().includes(`</${first.localName}>`);
	return isKnown && isWhole && !first.previousSibling;
}

function textToHTML(plainText: string, isInline: boolean, isHTML: boolean): string {
	if (!plainText.trim() || isHTML) return plainText;
	return convertMarkdown(plainText, { isInline });
}

/**
 * Returns a function that converts foreign documents into blocks, using the block types that are registered
 * now.
 */
function createConverter(): (body: HtmlElement) => Block[] {
	const transforms = getRawTransforms();
	const blockSchema = getBlockContentSchemaFromTransforms(transforms, 'paste');
	const schema = { ...blockSchema, ...getPhrasingContentSchema('paste') };
	return function convert(body): Block[] {
		deepFilterNodes(body, FILTERS, blockSchema);
		removeInvalidNodes(body, schema);
		groupChildren(body);
		// Some word processors put each item into a list and a box of its own. The boxes are gone by now.
		deepFilterNodes(body, [tidyLists]);
		deepFilterNodes(body, TIDYING);
		return htmlToBlocks(body, transforms, ({ HTML }) => convert(createBody(HTML)));
	};
}

/**
 * If the pasted content is a single line that fits better into the text at the caret than into a new block,
 * returns its text.
 */
function getInlineText(blocks: readonly Block[], plainText: string): string | undefined {
	const [block] = blocks;
	const isLine =
		block !== undefined &&
		blocks.length === 1 &&
		hasBlockSupport(block.name, '__unstablePasteTextInline', false) &&
		plainText.trim() !== '' &&
		!plainText.trim().includes('\n');
	return isLine
		? removeInvalidHTML(getBlockContent(block), getPhrasingContentSchema('paste')).trim()
		: undefined;
}

function convertPaste(
	{ HTML = '', plainText = '', mode = 'AUTO', tagName }: PasteRequest,
	isTextHTML: boolean,
): Block[] | string {
	const html = HTML.normalize();
	const clipboard = readClipboard(html);
	if (mode !== 'INLINE' && (clipboard.firstChild ? html : plainText).includes('<!-- vt:')) {
		const markup = disarmBlockMarkup(clipboard.firstChild ? clipboard.innerHTML : plainText);
		if (markup !== undefined) return parse(markup);
	}
	const isPlainText = plainText !== '' && isPlain(clipboard);
	takeOutOfCell(clipboard);
	const working = isPlainText ? textToHTML(plainText, mode === 'INLINE', isTextHTML) : html;
	const body = isPlainText ? readClipboard(working) : clipboard;
	const pieces = splitShortcodes(working);
	const hasShortcodes = pieces.length > 1;
	const isOneLine =
		isPlainText &&
		!plainText.includes('\n') &&
		!plainText.startsWith('<p>') &&
		working.startsWith('<p>');
	const isAuto = mode === 'AUTO' && !hasShortcodes;
	if (mode === 'INLINE' || (isAuto && (isOneLine || isInlineOnlyHTML(body, tagName)))) {
		const copied = plainText || body.textContent;
		return withOuterBlanks(cleanInlineHTML(body), copied);
	}

	const convert = createConverter();
	const blocks = hasShortcodes
		? pieces.flatMap((piece) =>
				typeof piece === 'string'
					? convert(readClipboard(piece))
					: { ...piece, attributes: disarmAttributes(piece.name, piece.attributes) },
			)
		: convert(body);
	const text = mode === 'AUTO' ? getInlineText(blocks, plainText) : undefined;
	return text === undefined ? blocks : withOuterBlanks(text, plainText);
}

/**
 * Converts pasted content into blocks, or into HTML for the text at the caret. The result contains nothing
 * that runs, such as scripts.
 */
export function pasteHandler(request: PasteRequest): Block[] | string {
	const isTextHTML = isSourceCode(request.plainText ?? '');
	const content = convertPaste(request, isTextHTML);
	// If the pasted HTML has no visible content, as with the code for a widget, the code itself is inserted
	// as text.
	return isTextHTML && content.length === 0 ? convertPaste(request, false) : content;
}
