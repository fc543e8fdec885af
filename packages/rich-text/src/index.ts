export { create } from './create';
export type { ReadOptions, RichTextSource } from './create';
export { __unstableCreateElement } from './create-element';
export { RichTextData } from './rich-text-data';
export { toHTMLString } from './html/to-html-string';

export { getTextContent, isCollapsed, isEmpty, OBJECT_REPLACEMENT_CHARACTER } from './value';
export type { FormatList, RichTextFormat, RichTextValue } from './value';

export { getActiveFormat, getActiveFormats, getActiveObject } from './active-formats';
export { applyFormat, removeFormat, toggleFormat } from './apply-format';
export { insert, insertObject, remove } from './insert';
export { concat, join } from './join';
export { replace } from './replace';
export { slice, split } from './slice';

export { registerFormatType, unregisterFormatType } from './register-format-type';
export { store } from './format-types';
export type { FormatSettings, FormatType } from './format-types';
