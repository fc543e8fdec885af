import { useSyncExternalStore } from 'react';

/**
 * A sheet whose choices immediately change the page behind it. That page keeps the edited content visible
 * above the sheet.
 */
export interface PageCover {
	/** The distance of the sheet's upper edge from the top of the screen. */
	top: number;
	/** Whether the sheet is open; false while it sinks. */
	isOpen: boolean;
}

let cover: PageCover | undefined;
const listeners = new Set<() => void>();

function setCover(next: PageCover | undefined): void {
	cover = next;
	listeners.forEach((listener) => listener());
}

/** Tells the page about a sheet that covers it, until the returned function is called. */
export function coverPage(sheet: PageCover): () => void {
	setCover(sheet);
	return () => {
		if (cover === sheet) setCover(undefined);
	};
}

function subscribe(listener: () => void): () => void {
	listeners.add(listener);
	return () => void listeners.delete(listener);
}

export const usePageCover = (): PageCover | undefined =>
	useSyncExternalStore(subscribe, () => cover);
