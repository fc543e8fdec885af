export { deepFilterHTML } from './filter';
export type { NodeFilter } from './filter';
export { wrapInFigures } from './figures';
export { simplifyInlineFormatting } from './inline-formatting';
export { convertOfficeListParagraphs, dropOfficeListMarkers, tidyLists } from './lists';
export { convertMoreComments } from './more-comments';
export * from './simple';
