import { Notice } from '@veltrane/components/browser';
import { type ReactNode, useEffect, useState } from 'react';
import { getContrastAdvice } from '../../inspector/style-panels/contrast-checker';
import { useBlockElement } from '../canvas/block-refs';
import { afterPaint, getComputedCSS } from '../overlays/measure';

/** The first background at or behind the element. */
function getBackground(element: Element): string {
	const own = getComputedCSS(element, 'background-color');
	const behind = own === 'rgba(0, 0, 0, 0)' && element.parentElement;
	return behind ? getBackground(behind) : own;
}

/** What to say of the block's text, else of its first link. */
function getAdvice(element: HTMLElement): string | undefined {
	const backgroundColor = getBackground(element);
	const link = element.querySelector('a');
	return [element, ...(link?.innerText ? [link] : [])]
		.map((text) => getContrastAdvice({ textColor: getComputedCSS(text, 'color'), backgroundColor }))
		.find(Boolean);
}

/** Warns when a block is hard to read as the page shows it. */
export function BlockColorContrastChecker({ clientId }: { clientId: string }): ReactNode {
	const element = useBlockElement(clientId);
	const [advice, setAdvice] = useState<string>();
	// The element gets new colours a moment after the panel that this stands in.
	useEffect(() => afterPaint(() => setAdvice(element ? getAdvice(element) : undefined)));
	return advice && <Notice status="warning">{advice}</Notice>;
}
