import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useLayoutEffect, useState } from 'react';

/**
 * Returns the computed value of an element's CSS property, as the window of the element's document computes
 * it.
 */
export const getComputedCSS = (element: Element, property: string): string =>
	element.ownerDocument.defaultView!.getComputedStyle(element).getPropertyValue(property);

/**
 * Returns the element, its children and all blocks in it. `useMeasurement` observes all of them, as a block's
 * size can depend on that of another block.
 */
const getRelatives = (element: HTMLElement) => [
	element,
	...element.children,
	...element.querySelectorAll('[data-block]'),
];

/**
 * Returns the result of `measure`. The element is measured again whenever it is resized, and when a block in
 * it is resized, added or removed.
 */
export function useMeasurement<Found extends object>(
	element: HTMLElement,
	measure: (element: HTMLElement) => Found,
): Found {
	const [found, setFound] = useState(() => measure(element));
	useLayoutEffect(() => {
		// The observer also reports every element when it starts to observe it, so `watch` needn't call
		// `measure` itself.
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

/**
 * Calls back once the browser has painted the current state of the stores. Returns a function that cancels
 * the call.
 */
export function afterPaint(callback: () => void): () => void {
	let frame = requestAnimationFrame(() => {
		frame = requestAnimationFrame(callback);
	});
	return () => cancelAnimationFrame(frame);
}
