import {
	type ReactNode,
	createContext,
	useContext,
	useEffect,
	useLayoutEffect,
	useReducer,
	useRef,
} from 'react';

const Leaving = createContext(() => {});

/** The page under the overlays. It outlives them, and so can be drawn again when one has gone. */
export function Page({ dir, children }: { dir?: string; children?: ReactNode }) {
	const [gone, countGone] = useReducer((count: number) => count + 1, 0);
	const lastFocused = useRef<HTMLElement>(undefined);
	useEffect(() => {
		// An overlay gives the focus back to what opened it; the item of a menu has gone by then.
		const frame = requestAnimationFrame(() => {
			if (document.activeElement === document.body)
				lastFocused.current?.focus({ preventScroll: true });
		});
		return () => cancelAnimationFrame(frame);
	}, [gone]);
	return (
		<div
			className="components-root"
			dir={dir}
			onFocus={({ currentTarget, target }) => {
				if (currentTarget.contains(target)) lastFocused.current = target;
			}}
		>
			<Leaving value={countGone}>{children}</Leaving>
		</div>
	);
}

/**
 * Gives the page back as soon as the overlay that it stands in has gone. The page is inert until that
 * overlay's effects have ended, which waits unless a key or a click closed it: the focus would find no way
 * back, and keys would be lost. Pending effects run before a drawing that is asked for here.
 */
export function HandBack(): null {
	const onGone = useContext(Leaving);
	useLayoutEffect(() => onGone, [onGone]);
	return null;
}
