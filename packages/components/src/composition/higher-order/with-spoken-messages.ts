import { speak } from '@veltrane/a11y';
import { createProvider, useDebounce } from '@veltrane/compose';

export interface SpokenMessagesProps {
	/** Has the screen reader say a message. */
	speak: typeof speak;
	/** The same for messages that come in quick succession: only the last of them is said. */
	debouncedSpeak: typeof speak;
}

/** Gives the view `speak` and `debouncedSpeak`. */
export const withSpokenMessages = createProvider(
	(): SpokenMessagesProps => ({ speak, debouncedSpeak: useDebounce(speak, 500) }),
	'withSpokenMessages',
);
