export { escapeAttribute, escapeEditableHTML, escapeHTML, isValidAttributeName } from './escape';
export { RawHTML } from './raw-html';
export { renderToHTML } from './render';
