import { type SyntheticEvent, useRef, useState } from 'react';

/** Returns whether the work is in progress, and an event handler that starts the work unless it is. */
export function useWork(
	work: () => Promise<unknown>,
): [boolean, (event?: SyntheticEvent) => Promise<void>] {
	const [isBusy, setIsBusy] = useState(false);
	// The user may press twice before the component renders again.
	const isRunning = useRef(false);
	async function start(event?: SyntheticEvent): Promise<void> {
		event?.preventDefault();
		if (isRunning.current) return;
		isRunning.current = true;
		setIsBusy(true);
		try {
			await work();
		} finally {
			isRunning.current = false;
			setIsBusy(false);
		}
	}
	return [isBusy, start];
}
