import {
	type MouseEvent,
	type ReactNode,
	type RefObject,
	createContext,
	useContext,
	useEffect,
	useLayoutEffect,
	useReducer,
	useRef,
} from 'react';

const Leaving = createContext(() => {});
/** What had the focus last in the page under the overlays. */
export const LastFocused = createContext<RefObject<HTMLElement | undefined>>({
	current: undefined,
});

/** Returns what lies over the page and leaves the keyboard in the text, the last opened one at the end. */
export const getOverlays = () => [...document.querySelectorAll('.components-beside-text')];

/** Returns the button that was pressed, if any. */
export const findButton = (target: EventTarget | null | undefined) =>
	target instanceof Element ? target.closest('button, [role=button]') : null;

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
	const pressed = useRef<{ control: Element; overlay: Element | undefined }>(undefined);
	/**
	 * Keeps the second half of a double click from the page if the first half has opened something, which would close
	 * again, or has removed what was clicked, as one would select a word that lies under it. Nor is it for another button
	 * that lies there by now.
	 */
	function catchLate(event: MouseEvent): void {
		const button = findButton(event.target);
		const control = button ?? (event.target as Element);
		const overlay = getOverlays().at(-1);
		const last = pressed.current;
		if (event.detail < 2) pressed.current = { control, overlay };
		else if (
			!last?.control.isConnected ||
			(overlay && overlay !== last.overlay) ||
			(button && button !== last.control) ||
			button?.matches('[aria-expanded]')
		) {
			event.preventDefault();
			event.stopPropagation();
		}
	}
	return (
		<div
			className="components-root"
			dir={dir}
			onMouseDownCapture={catchLate}
			onClickCapture={catchLate}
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
