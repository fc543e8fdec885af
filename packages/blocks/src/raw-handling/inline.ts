import {
	type HtmlElement,
	createBody,
	getPhrasingContentSchema,
	isTextContent,
	removeInvalidHTML,
} from '@veltrane/html';
import {
	collapseWhitespace,
	deepFilterHTML,
	dropComments,
	dropDocsGuidIds,
	dropOfficeListMarkers,
	dropScriptAndStyle,
	dropTrailingBreak,
	simplifyInlineFormatting,
} from './filters';

/** Elements that may go as text into a field of their own kind. */
const KINDRED: readonly ReadonlySet<string>[] = [
	new Set(['ul', 'li', 'ol']),
	new Set(['h1', 'h2', 'h3', 'h4', 'h5', 'h6']),
];

function isInline(element: HtmlElement, contextTag: string | undefined): boolean {
	return (
		isTextContent(element) ||
		(contextTag !== undefined &&
			KINDRED.some((group) => group.has(element.localName) && group.has(contextTag)))
	);
}

/** Whether HTML can go into the line of text where the caret stands. */
export function isInlineOnlyHTML(html: string, contextTag?: string): boolean {
	const body = createBody(html);
	const { children } = body;
	const hasEmptyLine = children.some(
		(element, index) => element.nodeName === 'BR' && children[index - 1]?.nodeName === 'BR',
	);
	return (
		!hasEmptyLine && body.querySelectorAll('*').every((element) => isInline(element, contextTag))
	);
}

/** What may go into a line of text. */
export function cleanInlineHTML(html: string): string {
	const simplified = deepFilterHTML(html, [
		dropScriptAndStyle,
		dropDocsGuidIds,
		dropOfficeListMarkers,
		simplifyInlineFormatting,
		dropComments,
	]);
	const valid = removeInvalidHTML(simplified, getPhrasingContentSchema('paste'), { inline: true });
	return deepFilterHTML(valid, [collapseWhitespace, dropTrailingBreak]);
}
