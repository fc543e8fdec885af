export type { HtmlAttribute } from './parse/attributes';
export { decodeEntities } from './parse/character-references';
export { tokenize, type EntityDecoder, type HtmlToken } from './parse/tokenize';
export {
	createBody,
	createElement,
	createTextNode,
	HtmlComment,
	HtmlElement,
	HtmlNode,
	HtmlText,
	isElement,
	isText,
} from './tree/tree';
export { insertAfter, isEmpty, remove, replace, replaceTag, unwrap, wrap } from './content/nodes';
export { removeInvalidHTML } from './content/remove-invalid-html';
export {
	getPhrasingContentSchema,
	isPhrasingContent,
	isTextContent,
	type ContentSchema,
	type TagRule,
} from './content/schema';
