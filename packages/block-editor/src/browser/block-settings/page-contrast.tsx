import { Notice } from '@veltrane/components/browser';
import { type ReactNode, useEffect, useState } from 'react';
import { getContrastAdvice } from '../../inspector/style-panels/contrast-checker';
import { useBlockElement } from '../canvas/block-refs';
import { afterPaint, getComputedCSS } from '../overlays/measure';

/**
 * Returns the background colour of the element, or that of the nearest element around it if it has none.
 * Returns undefined if a picture or a gradient is behind the element, as its colours are unknown.
 */
function getBackground(element: Element): string | undefined {
	if (getComputedCSS(element, 'background-image') !== 'none') return undefined;
	const own = getComputedCSS(element, 'background-color');
	const behind = own === 'rgba(0, 0, 0, 0)' && element.parentElement;
	return behind ? getBackground(behind) : own;
}

/** Returns a warning if the block's text is hard to read, or else if its first link is. */
function getAdvice(element: HTMLElement): string | undefined {
	const backgroundColor = getBackground(element);
	const link = element.querySelector('a');
	return [element, ...(link?.innerText ? [link] : [])]
		.map((text) => getContrastAdvice({ textColor: getComputedCSS(text, 'color'), backgroundColor }))
		.find(Boolean);
}

/** Warns if a block is hard to read in the colours that the browser shows. */
export function BlockColorContrastChecker({ clientId }: { clientId: string }): ReactNode {
	const element = useBlockElement(clientId);
	const [advice, setAdvice] = useState<string>();
	// The contrast is measured after the next paint, as the block's element gets new colours a moment later
	// than this component renders.
	useEffect(() => afterPaint(() => setAdvice(element ? getAdvice(element) : undefined)));
	return advice && <Notice status="warning">{advice}</Notice>;
}
