export { escapeRegExp } from './escape-reg-exp';
export { kebabCase } from './kebab-case';
export { normalizeTextString } from './normalize-text-string';
