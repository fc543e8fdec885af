import { useEffect, useRef } from 'react';
import type { RefObject } from 'react';
import type { RichTextValue } from '../value';
import { FORMAT_BOUNDARY } from './editable-tree';

const STYLE_ID = 'rich-text-boundary-style';

function setBoundaryStyle(document: Document, css: string): void {
	let style = document.getElementById(STYLE_ID);
	if (!style) {
		style = document.createElement('style');
		style.id = STYLE_ID;
		document.head.appendChild(style);
	}
	if (style.textContent !== css) {
		style.textContent = css;
	}
}

/**
 * Returns a ref for an editable element. In this element, the format that typed text will get is shaded in
 * its own colour.
 */
export function useBoundaryStyle(
	record: RefObject<RichTextValue | undefined>,
): RefObject<HTMLElement | null> {
	const ref = useRef<HTMLElement>(null);
	const { activeFormats, replacements, start } = record.current ?? {};
	const activeObject = start === undefined ? undefined : replacements?.[start];
	useEffect(() => {
		const boundary = ref.current?.querySelector(`[${FORMAT_BOUNDARY}]`);
		if (!boundary || (!activeFormats?.length && !activeObject)) {
			return;
		}
		const { color } = getComputedStyle(boundary);
		const shade = color.replace(')', ', 0.2)').replace('rgb', 'rgba');
		setBoundaryStyle(
			boundary.ownerDocument,
			`.rich-text:focus *[${FORMAT_BOUNDARY}] {background-color: ${shade}}`,
		);
	}, [activeFormats, activeObject]);
	return ref;
}
