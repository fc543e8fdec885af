import type { NativeSyntheticEvent } from 'react-native';

/** A view that may have the keyboard although React has taken it away. */
export interface Leaver {
	/** As the view itself told. */
	hasFocus: boolean;
	/** Grows with each view that is told to take the keyboard, which they do in this order. None once it has. */
	readonly turn: number;
	/** What hears of its text, by the event's name. */
	readonly listeners: Readonly<Record<string, (event: NativeSyntheticEvent<never>) => void>>;
}

/** Lets a view that goes tell what is typed into it meanwhile. In a browser, it is gone at once. */
export function hearOut(_leaver: Leaver, _view: unknown): void {}

/** Ends that for all whose turn has passed; for every one where what is typed next is meant for another post. */
export function stopHearingOut(_turn?: number): void {}
