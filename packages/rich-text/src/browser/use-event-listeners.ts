import { useRefEffect } from '@veltrane/compose';
import { useInsertionEffect, useRef } from 'react';
import type { RefCallback } from 'react';
import type { RichTextValue } from '../value';
import { clipboard } from './listeners/clipboard';
import { deletion } from './listeners/deletion';
import { formatBoundaries } from './listeners/format-boundaries';
import { objectSelection } from './listeners/object-selection';
import { selection } from './listeners/selection';
import { typing } from './listeners/typing';

/** The state and the functions that the listeners of an edited element share. */
export interface Editing {
	/** The value that was last written into the element or read from it. */
	record: { current: RichTextValue };
	/** Shows a changed value in the element and reports it to the caller of `useRichText`. */
	handleChange(record: RichTextValue): void;
	applyRecord(record: RichTextValue, options?: { domOnly?: boolean }): void;
	/** Reads the value and the selection from the element. */
	createRecord(): RichTextValue;
	isSelected: boolean | undefined;
	onSelectionChange(start: number | undefined, end: number | undefined): void;
	forceRender(): void;
}

/** Adds listeners to the element, which `signal` removes. `editing.current` always has the latest state. */
export type Listener = (
	element: HTMLElement,
	editing: { readonly current: Editing },
	signal: AbortSignal,
) => void;

const LISTENERS: readonly Listener[] = [
	typing,
	selection,
	deletion,
	formatBoundaries,
	objectSelection,
	clipboard,
];

/** Returns a ref that makes an element editable as rich text. */
export function useEventListeners(editing: Editing): RefCallback<HTMLElement> {
	const latest = useRef(editing);
	useInsertionEffect(() => {
		latest.current = editing;
	});
	return useRefEffect((element) => {
		const attached = new AbortController();
		for (const listen of LISTENERS) {
			listen(element, latest, attached.signal);
		}
		return () => attached.abort();
	}, []);
}
