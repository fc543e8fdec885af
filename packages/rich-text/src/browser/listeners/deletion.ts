import { remove } from '../../editing/insert';
import { isCollapsed } from '../../value';
import type { Listener } from '../use-event-listeners';

/** Deletes a selected range: a browser would keep the formats of the range for the next typed letter. */
export const deletion: Listener = (element, editing, signal) => {
	element.addEventListener(
		'beforeinput',
		(event) => {
			const { createRecord, handleChange } = editing.current;
			if (!event.inputType.startsWith('deleteContent')) {
				return;
			}
			const record = createRecord();
			if (isCollapsed(record) === false) {
				event.preventDefault();
				handleChange(remove(record));
			}
		},
		{ signal },
	);
};
