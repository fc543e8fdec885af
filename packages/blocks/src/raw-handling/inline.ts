import {
	type HtmlElement,
	getPhrasingContentSchema,
	isBlock,
	isPhrasingContent,
	isTextContent,
	removeInvalidNodes,
} from '@veltrane/html';
import {
	collapseWhitespace,
	deepFilterNodes,
	dropComments,
	dropDocsGuidIds,
	dropInlineFiles,
	dropOfficeListMarkers,
	dropScriptAndStyle,
	dropTrailingBreak,
	dropUnsafeAddresses,
	replaceFramesWithSource,
	simplifyInlineFormatting,
	spaceOutControls,
	spellOutTicks,
	takeFirstOfSet,
	takeFirstSource,
	unlinkFiles,
} from './filters';

/** Groups of elements that can be pasted as text into a field for an element of the same group. */
const KINDRED: readonly ReadonlySet<string>[] = [
	new Set(['ul', 'li', 'ol']),
	new Set(['h1', 'h2', 'h3', 'h4', 'h5', 'h6']),
];

/** Whether the element contains only text, with known or unknown inline elements, but no blocks or media. */
function holdsTextAlone(parent: HtmlElement, kindred: ReadonlySet<string> | undefined): boolean {
	for (let child = parent.firstElementChild; child; child = child.nextElementSibling) {
		const isInline = isBlock(child)
			? kindred?.has(child.localName)
			: isTextContent(child) || !(isPhrasingContent(child) || child.nodeName === 'IFRAME');
		if (!isInline || !holdsTextAlone(child, kindred)) return false;
	}
	return true;
}

/** Whether a document can be pasted into the line of text that contains the caret. */
export function isInlineOnlyHTML(body: HtmlElement, contextTag = ''): boolean {
	const kindred = KINDRED.find((group) => group.has(contextTag));
	const isEmptyLine = (element: HtmlElement) =>
		element.nodeName === 'BR' && element.previousElementSibling?.nodeName === 'BR';
	return holdsTextAlone(body, kindred) && !body.children.some(isEmptyLine);
}

const FILTERS = [
	dropScriptAndStyle,
	dropDocsGuidIds,
	dropOfficeListMarkers,
	dropUnsafeAddresses,
	unlinkFiles,
	takeFirstOfSet,
	takeFirstSource,
	dropInlineFiles,
	spellOutTicks,
	spaceOutControls,
	replaceFramesWithSource,
	simplifyInlineFormatting,
	dropComments,
];

/** Returns the HTML of those parts of a document that can stand in a line of text. */
export function cleanInlineHTML(body: HtmlElement): string {
	deepFilterNodes(body, FILTERS);
	removeInvalidNodes(body, getPhrasingContentSchema('paste'), { inline: true });
	deepFilterNodes(body, [collapseWhitespace, dropTrailingBreak]);
	return body.innerHTML;
}

const isBlank = (character: string | undefined) => character === ' ' || character === '\t';

/**
 * Adds the spaces that the copied text had at its ends to the HTML, as they separate it from the words around
 * the caret.
 */
export function withOuterBlanks(html: string, copied: string): string {
	const text = copied.trim();
	if (!text) return copied && !copied.includes('\n') ? html || ' ' : html;
	const start = copied.indexOf(text);
	const blank = (edge: string) => (isBlank(edge[0]) && !edge.includes('\n') ? ' ' : '');
	return html && blank(copied.slice(0, start)) + html + blank(copied.slice(start + text.length));
}
