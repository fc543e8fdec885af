import {
	type ReactNode,
	type RefObject,
	createContext,
	useContext,
	useEffect,
	useLayoutEffect,
	useReducer,
	useRef,
} from 'react';
import { useHeldEnter } from './held-enter';
import { useSecondClick } from './second-click';

const Leaving = createContext(() => {});
/** What had the focus last in the page under the overlays. */
export const LastFocused = createContext<RefObject<HTMLElement | undefined>>({
	current: undefined,
});

/**
 * The page under the overlays. Whenever an overlay has disappeared, `HandBack` makes this component render
 * again.
 */
export function Page({ dir, children }: { dir?: string; children?: ReactNode }) {
	const [gone, countGone] = useReducer((count: number) => count + 1, 0);
	const lastFocused = useRef<HTMLElement>(undefined);
	useEffect(() => {
		// An overlay gives the focus back to the element that opened it. If that was the item of a menu, the
		// item no longer exists, and the last focused element of the page gets the focus.
		const frame = requestAnimationFrame(() => {
			if (document.activeElement === document.body)
				lastFocused.current?.focus({ preventScroll: true });
		});
		return () => cancelAnimationFrame(frame);
	}, [gone]);
	const catchSecond = useSecondClick();
	return (
		<div
			className="components-root"
			dir={dir}
			onMouseDownCapture={catchSecond}
			onClickCapture={catchSecond}
			onKeyDownCapture={useHeldEnter()}
			onFocus={({ currentTarget, target }) => {
				if (currentTarget.contains(target)) lastFocused.current = target;
			}}
		>
			<LastFocused value={lastFocused}>
				<Leaving value={countGone}>{children}</Leaving>
			</LastFocused>
		</div>
	);
}

/**
 * Makes the page usable again as soon as the surrounding overlay has disappeared. The page is inert until the
 * overlay's effects have been cleaned up. If no key or click has closed the overlay, React delays that: the
 * focus couldn't return to the page, and keys would be lost. Requesting a render makes React run the delayed
 * effects first.
 */
export function HandBack(): null {
	const onGone = useContext(Leaving);
	useLayoutEffect(() => onGone, [onGone]);
	return null;
}
