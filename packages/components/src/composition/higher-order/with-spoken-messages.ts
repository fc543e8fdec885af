import { speak } from '@veltrane/a11y';
import { createProvider, useDebounce } from '@veltrane/compose';

export interface SpokenMessagesProps {
	/** Makes the screen reader say a message. */
	speak: typeof speak;
	/** Like `speak`, but only the last of several messages in quick succession is said. */
	debouncedSpeak: typeof speak;
}

/** Gives the view `speak` and `debouncedSpeak`. */
export const withSpokenMessages = createProvider(
	(): SpokenMessagesProps => ({ speak, debouncedSpeak: useDebounce(speak, 500) }),
	'withSpokenMessages',
);
