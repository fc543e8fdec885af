import type { MarquetFormat } from '@veltrane/host/marquet';

import { reachesAround, type ChooseElements } from './content';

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
 * elements such as links, those that continue after the text and those that held the `replaced` text. If `active`
 * is undefined, the text keeps the formats around it.
 */
export function elementsForTyping(
	active: readonly MarquetFormat[] | undefined,
	markColor: string | undefined,
	replaced: readonly Element[] = [],
): ChooseElements {
	const mark = markColor && markOf(markColor);
	const lasting = replaced.filter((element) => {
		const format = formatOf(element);
		return !format || (format === 'mark' && !mark && active?.includes(format));
	});
	const isIn = (element: Element, list: readonly Element[]) =>
		list.some((other) => other.cloneNode().isEqualNode(element.cloneNode()));
	return (around, text) => {
		const kept = around.filter((element) => {
			const format = formatOf(element);
			if (!format) return isIn(element, lasting) || reachesAround(element, text);
			if (format === 'mark' && mark) return element.cloneNode().isEqualNode(mark);
			return active?.includes(format) ?? true;
		});
		const held = kept.map(formatOf);
		const added = (active ?? [])
			.filter((format) => format !== 'mark' && !held.includes(format))
			.map((format) => document.createElement(elements[format][0]!));
		if (mark && !held.includes('mark')) added.push(mark as HTMLElement);
		return [...kept, ...lasting.filter((element) => !isIn(element, kept)), ...added];
	};
}
