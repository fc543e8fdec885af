import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useLayoutEffect, useState } from 'react';

/** What a property comes to for an element, in the window that it stands in. */
export const getComputedCSS = (element: Element, property: string): string =>
	element.ownerDocument.defaultView!.getComputedStyle(element).getPropertyValue(property);

/** Blocks take their sizes from each other: these are all that can change with one of them. */
const getRelatives = (element: HTMLElement) => [
	element,
	...element.children,
	...element.querySelectorAll('[data-block]'),
];

/** What `measure` finds, anew whenever the element or a block in it changes its size, comes or goes. */
export function useMeasurement<Found extends object>(
	element: HTMLElement,
	measure: (element: HTMLElement) => Found,
): Found {
	const [found, setFound] = useState(() => measure(element));
	useLayoutEffect(() => {
		// It reports each element once as it begins to watch it.
		const sizes = new ResizeObserver(() => {
			const next = measure(element);
			setFound((former) => (isShallowEqual(former, next) ? former : next));
		});
		function watch(): void {
			sizes.disconnect();
			for (const one of getRelatives(element)) sizes.observe(one, { box: 'border-box' });
		}
		const changes = new MutationObserver(watch);
		changes.observe(element, {
			childList: true,
			subtree: true,
			attributeFilter: ['style', 'class'],
		});
		watch();
		return () => {
			sizes.disconnect();
			changes.disconnect();
		};
	}, [element, measure]);
	return found;
}

/** Calls back when what the stores say now has been drawn. Gives the function that calls that off. */
export function afterPaint(callback: () => void): () => void {
	let frame = requestAnimationFrame(() => {
		frame = requestAnimationFrame(callback);
	});
	return () => cancelAnimationFrame(frame);
}
