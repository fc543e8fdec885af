import { toHTMLString } from '../../html/to-html-string';
import { insert, remove } from '../../editing/insert';
import { slice } from '../../editing/slice';
import { getTextContent, isCollapsed } from '../../value';
import type { Listener } from '../use-event-listeners';

/** Copies the selected text without the markup that the editor added, and pastes plain text. */
export const clipboard: Listener = (element, editing, signal) => {
	const copy = (event: ClipboardEvent) => {
		const { createRecord, handleChange } = editing.current;
		const record = createRecord();
		if (event.defaultPrevented || !event.clipboardData || isCollapsed(record) !== false) {
			return;
		}
		event.preventDefault();
		const selected = slice(record);
		event.clipboardData.setData('text/plain', getTextContent(selected));
		event.clipboardData.setData('text/html', toHTMLString({ value: selected }));
		if (event.type === 'cut') {
			handleChange(remove(record));
		}
	};
	element.addEventListener('copy', copy, { signal });
	element.addEventListener('cut', copy, { signal });
	element.addEventListener(
		'paste',
		(event) => {
			const text = event.clipboardData?.getData('text/plain');
			if (!event.defaultPrevented) {
				event.preventDefault();
				const { createRecord, handleChange } = editing.current;
				handleChange(insert(createRecord(), text ?? ''));
			}
		},
		{ signal },
	);
};
