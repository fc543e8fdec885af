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
	spaceOutControls,
	spellOutTicks,
	splitFigures,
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
	dropUnsafeAddresses,
	unlinkFiles,
	tidyLists,
	flattenDeepLists,
	fixPastedImages,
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

/** The document on a clipboard, without what systems put around it. */
function readClipboard(html: string): HtmlElement {
	const body = createBody(html);
	for (const node of body.childNodes) {
		const isMark = node.nodeType === 8 && /^\s*(?:Start|End)Fragment\s*$/i.test(node.nodeValue!);
		if (isMark || node.nodeName === 'META' || node.nodeName === 'TITLE') node.remove();
	}
	if (html.includes('paragraph-break')) deepFilterNodes(body, [convertParagraphBreakSpans]);
	return body;
}

/** Whether nothing but line breaks is marked up. */
const isPlain = (body: HtmlElement): boolean =>
	body.childNodes.every((node) => isText(node) || node.nodeName === 'BR');

/** A tag that nothing more has to follow, unlike that of "List<String>". */
const ENDS_HTML = /^<(?:[/!]|(?:br|embed|hr|img)\b)[^]*>$/i;

/** Whether an element is a form, or a box that shows nothing else. */
function isForm({ nodeName, childNodes }: HtmlElement): boolean {
	if (nodeName === 'FORM') return true;
	const shown = childNodes.filter(
		(node) => !isEmpty(node) && !/^(?:LINK|SCRIPT|STYLE)$/.test(node.nodeName),
	);
	return shown.length > 0 && shown.every((node) => isElement(node) && isForm(node));
}

/** Whether a plain text is HTML from its first sign to its last, rather than a text with some tag in it. */
function isSourceCode(plainText: string): boolean {
	const text = plainText.trim();
	if (!text.startsWith('<') || !ENDS_HTML.test(text.slice(text.lastIndexOf('<')))) return false;
	const first = createBody(text).firstElementChild;
	if (!first || /^<(?:!-- vt:|!doctype html|html)/i.test(text)) return first !== null;
	// A form's labels say little without it.
	if (isForm(first)) return false;
	const isKnown = isBlock(first) || isPhrasingContent(first) || first.nodeName === 'IFRAME';
	const isWhole = first.hasAttribute('src') || text.toLowerCase().includes(`</${first.localName}>`);
	return isKnown && isWhole && !first.previousSibling;
}

function textToHTML(plainText: string, isInline: boolean, isHTML: boolean): string {
	if (!plainText.trim() || isHTML) return plainText;
	return convertMarkdown(plainText, { isInline });
}

/** Makes blocks of foreign documents, by the block types that there are now. */
function createConverter(): (body: HtmlElement) => Block[] {
	const transforms = getRawTransforms();
	const blockSchema = getBlockContentSchemaFromTransforms(transforms, 'paste');
	const schema = { ...blockSchema, ...getPhrasingContentSchema('paste') };
	return function convert(body): Block[] {
		deepFilterNodes(body, FILTERS, blockSchema);
		removeInvalidNodes(body, schema);
		groupChildren(body);
		deepFilterNodes(body, TIDYING);
		return htmlToBlocks(body, transforms, ({ HTML }) => convert(createBody(HTML)));
	};
}

/** The text of a single block that would rather go into the line where the caret stands. */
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

/** What a paste becomes: blocks, or HTML that goes into the text. Nothing in it runs. */
export function pasteHandler(request: PasteRequest): Block[] | string {
	const isTextHTML = isSourceCode(request.plainText ?? '');
	const content = convertPaste(request, isTextHTML);
	// Of a widget's code nothing can be shown: it comes in as the text that it is.
	return isTextHTML && content.length === 0 ? convertPaste(request, false) : content;
}
