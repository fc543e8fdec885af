import type { NativeSyntheticEvent } from 'react-native';

/** A view that may have the keyboard although React has taken it away. */
export interface Leaver {
	/** As the view itself told. */
	hasFocus: boolean;
	/** What hears of its text, by the event's name. */
	readonly listeners: Readonly<Record<string, (event: NativeSyntheticEvent<never>) => void>>;
}

/** Lets a view that goes tell what is typed into it meanwhile. In a browser, it is gone at once. */
export function hearOut(_leaver: Leaver, _view: unknown): void {}

/** Ends that, as what is typed next is no longer meant for the same post. */
export function stopHearingOut(): void {}
