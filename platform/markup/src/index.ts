export { escapeAttribute, escapeEditableHTML, escapeHTML, isValidAttributeName } from './escape';
export { RawHTML, type RawHTMLProps } from './raw-html';
export { renderToHTML } from './render';
