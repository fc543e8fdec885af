import { useEvent } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { isKeyboardEvent } from '@veltrane/keycodes';
import {
	type ComponentProps,
	type ReactNode,
	createContext,
	useCallback,
	useContext,
	useEffect,
	useState,
} from 'react';
import { store } from '../store';

type Listener = (event: KeyboardEvent) => void;

/** The listeners for keys that are pressed in a part of the page. Null stands for the whole document. */
const Listeners = createContext<Set<Listener> | null>(null);

/** An element for views whose shortcuts react only to keys pressed inside this element. */
export function ShortcutProvider({ onKeyDown, ...props }: ComponentProps<'div'>): ReactNode {
	const [listeners] = useState(() => new Set<Listener>());
	return (
		<Listeners.Provider value={listeners}>
			<div
				{...props}
				onKeyDown={(event) => {
					onKeyDown?.(event);
					listeners.forEach((listener) => listener(event.nativeEvent));
				}}
			/>
		</Listeners.Provider>
	);
}

/** Returns a function that tells whether an event matches one of the shortcut's current key combinations. */
function useShortcutEventMatch(): (name: string, event: KeyboardEvent) => boolean {
	const registry = useRegistry();
	return useCallback(
		(name, event) =>
			registry
				.select(store)
				.getAllShortcutKeyCombinations(name)
				.some(({ modifier, character }) => isKeyboardEvent[modifier ?? ''](event, character)),
		[registry],
	);
}

/**
 * Calls the latest callback whenever the keys of the shortcut are pressed. The callback decides whether to
 * prevent the event's default action.
 */
export function useShortcut(name: string, callback: Listener, { isDisabled = false } = {}): void {
	const listeners = useContext(Listeners);
	const isMatch = useShortcutEventMatch();
	const listener = useEvent((event: KeyboardEvent) => {
		if (isMatch(name, event)) {
			callback(event);
		}
	});
	useEffect(() => {
		if (isDisabled) {
			return;
		}
		if (listeners) {
			listeners.add(listener);
			return () => void listeners.delete(listener);
		}
		document.addEventListener('keydown', listener);
		return () => document.removeEventListener('keydown', listener);
	}, [listeners, listener, isDisabled]);
}

/** @public */
export { useShortcutEventMatch as __unstableUseShortcutEventMatch };
