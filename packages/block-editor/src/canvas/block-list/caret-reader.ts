import type { Registry } from '@veltrane/data';
import { create } from '@veltrane/rich-text';
import { store } from '../../store';

/** Reads the selected text with the caret in it; the same text only once. */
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
