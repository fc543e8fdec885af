export {
	escapeAttribute,
	escapeEditableHTML,
	escapeHTML,
	isValidAttributeName,
	spellOutReferences,
} from './escape';
export { RawHTML } from './raw-html';
export { renderToHTML } from './render';
