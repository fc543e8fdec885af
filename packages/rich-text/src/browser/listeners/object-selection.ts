import { objectAt } from '../editable-tree';
import type { Listener } from '../use-event-listeners';

/** Selects an inline object when it is clicked. Links and buttons in the text don't react to clicks. */
export const objectSelection: Listener = (element, _, signal) => {
	element.addEventListener(
		'click',
		(event) => {
			event.preventDefault();
			const object = objectAt(event.target as Element);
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
