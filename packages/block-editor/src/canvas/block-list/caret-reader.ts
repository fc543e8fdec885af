import type { Registry } from '@veltrane/data';
import { create } from '@veltrane/rich-text';
import { store } from '../../store';

/**
 * Returns a function that reads the text with the caret, and the caret's position. The text is only parsed
 * again if it has changed.
 */
export function createCaretReader(registry: Registry) {
	const { getSelectionEnd, getBlockAttributes } = registry.select(store);
	let html = '';
	let text = '';
	return () => {
		const { clientId, attributeKey, offset } = getSelectionEnd();
		if (!clientId || attributeKey === undefined || offset === undefined) return undefined;
		const value = getBlockAttributes(clientId)?.[attributeKey];
		if (value === undefined) return undefined;
		if (html !== String(value)) {
			html = String(value);
			({ text } = create({ html }));
		}
		return { text, offset };
	};
}
