import { type SyntheticEvent, useRef, useState } from 'react';

/** Whether the work is under way, and a handler that starts it unless it is. */
export function useWork(
	work: () => Promise<unknown>,
): [boolean, (event?: SyntheticEvent) => Promise<void>] {
	const [isBusy, setIsBusy] = useState(false);
	// Two presses may come before the view is drawn again.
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
