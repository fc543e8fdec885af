import { create as createValue } from '../create';
import type { RichTextSource } from '../create';
import type { RichTextValue } from '../value';
import { readEditable } from './editable-tree';

export { toDom as __unstableToDom } from './to-dom';
export { useRichText as __unstableUseRichText } from './use-rich-text';
export { useAnchor } from './use-anchor';
export { useAnchorRef } from './use-anchor-ref';

/** Renders nothing: the block editor has the views of rich text. @public */
export const __experimentalRichText = () => null;

/**
 * Creates a value like the model's `create`, and can also read an element that is being edited, with its
 * selection.
 */
export function create(
	source?: RichTextSource | { element: Element; range?: Range; __unstableIsEditableTree: true },
): RichTextValue {
	return source && '__unstableIsEditableTree' in source
		? readEditable(source.element, source.range)
		: createValue(source);
}
