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

/** What the listeners of an element that is being edited work with. */
export interface Editing {
	/** The value as it was last written into the element. */
	record: { current: RichTextValue };
	/** Takes a changed value, shows it and tells the owner. */
	handleChange(record: RichTextValue): void;
	applyRecord(record: RichTextValue, options?: { domOnly?: boolean }): void;
	/** Reads the element as it is now, with the selection. */
	createRecord(): RichTextValue;
	isSelected: boolean | undefined;
	onSelectionChange(start: number | undefined, end: number | undefined): void;
	forceRender(): void;
}

/** Listens on the element until the signal ends it; `editing` always holds the latest. */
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

/** A ref that makes an element editable as rich text. */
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
