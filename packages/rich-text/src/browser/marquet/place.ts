import type { MarquetSelection } from '@veltrane/host/marquet';

import { elementsOf, hasTag, lengthOf } from './content';

/** The selection, and where the next letters belong until the caret is moved. */
export interface Place extends MarquetSelection {
	/** The elements, such as a link, that held what was removed here. The next letters go there too. */
	readonly held?: readonly Element[];
	/** Whether selected words are written anew. Otherwise, the end of a word is corrected, and a space ends that. */
	readonly isAnew?: boolean;
}

/**
 * Returns the place for an edit that is about to replace a part of the text by `text`, or to delete that part if there
 * is no new text.
 */
export function placeOfEdit(
	root: Element,
	place: Place,
	{ start, end }: MarquetSelection,
	text?: string,
): Place {
	const { held = [], isAnew } = place;
	if (start === end) return text === ' ' && !isAnew ? leaveElements(place) : place;
	const around = elementsOf(root, start, end);
	if (text !== undefined) {
		return { ...place, held: around, isAnew: isAnew || place.start < place.end };
	}
	// Whoever deletes a whole link wants none, unless it was just being written anew. A colour goes on, as bold does.
	const isLeft = (one: Element) => lengthOf(one) > end - start || (isAnew && hasTag(held, one));
	return { ...place, held: around.filter((one) => one.localName === 'mark' || isLeft(one)) };
}

/** Returns the same selection outside of the elements in which words were written anew. */
export const leaveElements = ({ start, end }: Place): Place => ({ start, end });
