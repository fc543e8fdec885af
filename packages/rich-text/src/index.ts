export { create } from './create';
export type { ReadOptions, RichTextSource } from './create';
export { __unstableCreateElement } from './create-element';
export { RichTextData } from './rich-text-data';
export { toHTMLString } from './html/to-html-string';

export { getTextContent, isCollapsed, isEmpty, OBJECT_REPLACEMENT_CHARACTER } from './value';
export type { FormatList, RichTextFormat, RichTextValue } from './value';

export { getActiveFormat, getActiveFormats, getActiveObject } from './formats/active-formats';
export { applyFormat, removeFormat, toggleFormat } from './formats/apply-format';
export { insert, insertObject, remove } from './editing/insert';
export { concat, join } from './editing/join';
export { replace } from './editing/replace';
export { sameEnd, sameStart } from './editing/same-ends';
export { slice, split } from './editing/slice';
export { findEdit, followPlace, followRange, repeatEdit } from './editing/text-edit';

export { isFormatEqual } from './formats/normalise-formats';
export { registerFormatType, unregisterFormatType } from './formats/register-format-type';
export { store } from './formats/format-types';
export type { FormatSettings, FormatType } from './formats/format-types';
