import type { MarquetFormat } from '@veltrane/host/marquet';

import { hasTag, isSameTag, reachesAround, type ChooseElements } from './content';

/** The elements that show each format. New text gets the first one. */
const elements: Record<MarquetFormat, readonly string[]> = {
	bold: ['strong', 'b'],
	italic: ['em', 'i'],
	strikethrough: ['s', 'del', 'strike'],
	mark: ['mark'],
};

const formats = Object.keys(elements) as MarquetFormat[];

const formatOf = (element: Element) =>
	formats.find((format) => elements[format].includes(element.localName));

function markOf(color: string): Element {
	const mark = document.createElement('mark');
	mark.setAttribute('style', `background-color:rgba(0, 0, 0, 0);color:${color}`);
	mark.className = 'has-inline-color';
	return mark;
}

/**
 * Returns a function that chooses the elements for typed text: those of the active formats and, of all other
 * elements such as links, those that continue after the text and those that `held` what the user has removed there.
 * If `active` is undefined, the text keeps the formats around it.
 */
export function elementsForTyping(
	active: readonly MarquetFormat[] | undefined,
	markColor: string | undefined,
	held: readonly Element[] = [],
): ChooseElements {
	const mark = markColor && markOf(markColor);
	return (around, text) => {
		const isWanted = (element: Element) => {
			const format = formatOf(element);
			if (!format) return hasTag(held, element) || reachesAround(element, text);
			if (format === 'mark' && mark) return isSameTag(element, mark);
			return active?.includes(format) ?? true;
		};
		const kept = around.filter(isWanted);
		kept.push(...held.filter((element) => isWanted(element) && !hasTag(kept, element)));
		const formatsOfKept = kept.map(formatOf);
		const added = (active ?? [])
			.filter((format) => format !== 'mark' && !formatsOfKept.includes(format))
			.map((format) => document.createElement(elements[format][0]!));
		if (mark && !formatsOfKept.includes('mark')) added.push(mark as HTMLElement);
		return [...kept, ...added];
	};
}
