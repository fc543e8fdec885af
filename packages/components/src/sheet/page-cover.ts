import { useSyncExternalStore } from 'react';

/** A sheet over a page that changes with every choice: the page keeps in sight what is worked on. */
export interface PageCover {
	/** Where the sheet begins on the screen. */
	top: number;
	/** Not any more while it sinks. */
	isOpen: boolean;
}

let cover: PageCover | undefined;
const listeners = new Set<() => void>();

function setCover(next: PageCover | undefined): void {
	cover = next;
	listeners.forEach((listener) => listener());
}

/** Tells the page of a sheet, until the returned function is called. */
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
