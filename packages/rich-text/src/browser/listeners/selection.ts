import { getActiveFormats } from '../../formats/active-formats';
import type { Listener } from '../use-event-listeners';

/** Reports each change of the selection while the element has the focus. */
export const selection: Listener = (element, editing, signal) => {
	const { ownerDocument } = element;
	const follow = () => {
		if (ownerDocument.activeElement !== element) {
			return;
		}
		const { record, createRecord, applyRecord, onSelectionChange, forceRender } = editing.current;
		const { activeFormats: _, ...known } = record.current;
		const { text, start, end } = createRecord();
		const hasMoved = start !== known.start || end !== known.end;
		// If the text has changed too, its `input` event reports both.
		if (start === undefined || !hasMoved || text !== known.text) {
			return;
		}
		const moved = { ...known, start, end };
		record.current = { ...moved, activeFormats: getActiveFormats(moved) };
		applyRecord(record.current, { domOnly: true });
		onSelectionChange(start, end);
		forceRender();
	};
	ownerDocument.addEventListener('selectionchange', follow, { signal });
	element.addEventListener('focus', follow, { signal });
};
