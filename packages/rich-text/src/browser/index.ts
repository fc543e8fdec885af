import { create as createValue } from '../create';
import type { RichTextSource } from '../create';
import type { RichTextValue } from '../value';
import { readEditable } from './editable-tree';

export { toDom as __unstableToDom } from './to-dom';
export { useRichText as __unstableUseRichText } from './use-rich-text';
export { useAnchor } from './use-anchor';
export { useAnchorRef } from './use-anchor-ref';

/** Renders nothing: the views of rich text are those of the editing layer. @public */
export const __experimentalRichText = () => null;

/** The model's `create`, which here also reads an element that is being edited, with its selection. */
export function create(
	source?: RichTextSource | { element: Element; range?: Range; __unstableIsEditableTree: true },
): RichTextValue {
	return source && '__unstableIsEditableTree' in source
		? readEditable(source.element, source.range)
		: createValue(source);
}
