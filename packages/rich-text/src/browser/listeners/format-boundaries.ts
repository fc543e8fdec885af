import { isFormatEqual } from '../../formats/normalise-formats';
import { isCollapsed } from '../../value';
import type { FormatList } from '../../value';
import type { Listener } from '../use-event-listeners';

const NONE: FormatList = [];

/**
 * Returns the next list of active formats on the way from `from` to `to`, with one format less or one more.
 * Returns undefined if there is no step left.
 */
function step(from: FormatList, to: FormatList): FormatList | undefined {
	const isOnTheWay = from.every((format, place) => to[place] && isFormatEqual(format, to[place]));
	if (!isOnTheWay) {
		return from.slice(0, -1);
	}
	return from.length < to.length ? to.slice(0, from.length + 1) : undefined;
}

/** Lets an arrow key leave or enter a format before it moves the caret. */
export const formatBoundaries: Listener = (element, editing, signal) => {
	element.addEventListener(
		'keydown',
		(event) => {
			const isPlainArrow =
				(event.key === 'ArrowLeft' || event.key === 'ArrowRight') &&
				!(event.shiftKey || event.altKey || event.metaKey || event.ctrlKey);
			const { record, applyRecord, forceRender } = editing.current;
			const { formats, start = 0, activeFormats = NONE } = record.current;
			if (!isPlainArrow || event.defaultPrevented || !isCollapsed(record.current)) {
				return;
			}
			const { direction } = getComputedStyle(element);
			const isForward = (event.key === 'ArrowRight') === (direction === 'ltr');
			const next = step(activeFormats, formats[isForward ? start : start - 1] ?? NONE);
			if (next) {
				event.preventDefault();
				record.current = { ...record.current, activeFormats: next };
				applyRecord(record.current);
				forceRender();
			}
		},
		{ signal },
	);
};
