export { hasAnyTag } from './parse/any-tag';
export type { HtmlAttribute } from './parse/attributes';
export { decodeEntities, decodeForField } from './parse/character-references';
export { tokenize, type HtmlToken } from './parse/tokenize';
export { splitDeclarations } from './tree/style';
export {
	createBody,
	createElement,
	type HtmlElement,
	type HtmlNode,
	isElement,
	isText,
} from './tree/tree';
export { isEmpty, replaceTag, unwrap, wrap } from './content/nodes';
export {
	blocksToLines,
	removeInvalidHTML,
	removeInvalidNodes,
} from './content/remove-invalid-html';
export {
	getPhrasingContentSchema,
	isBlock,
	isPhrasingContent,
	isTextContent,
	type ContentSchema,
	type TagRule,
} from './content/schema';
