import { objectAt } from '../editable-tree';
import type { Listener } from '../use-event-listeners';

/** Selects an inline object that is clicked. */
export const objectSelection: Listener = (element, _, signal) => {
	element.addEventListener(
		'click',
		({ target }) => {
			const object = objectAt(target as Element);
			if (object && element.contains(object)) {
				const range = element.ownerDocument.createRange();
				range.selectNode(object);
				const selection = element.ownerDocument.getSelection();
				selection?.removeAllRanges();
				selection?.addRange(range);
			}
		},
		{ signal },
	);
};
