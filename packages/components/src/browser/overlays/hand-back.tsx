import { type ReactNode, createContext, useContext, useLayoutEffect, useReducer } from 'react';

const Redraw = createContext(() => {});

/** Outlives the overlays in it, and so can be drawn again when one has gone. */
export function OverlayHost({ children }: { children?: ReactNode }) {
	const [, redraw] = useReducer((count: number) => count + 1, 0);
	return <Redraw value={redraw}>{children}</Redraw>;
}

/**
 * Gives the page back as soon as the overlay that it stands in has gone. The page is inert until that
 * overlay's effects have ended, which waits unless a key or a click closed it: the focus would find no way
 * back, and keys would be lost. Pending effects run before a drawing that is asked for here.
 */
export function HandBack(): null {
	const redraw = useContext(Redraw);
	useLayoutEffect(() => redraw, [redraw]);
	return null;
}
