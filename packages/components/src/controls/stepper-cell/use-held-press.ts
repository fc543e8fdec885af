import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';

/** Until a held button begins to repeat itself, and then between two repeats. */
const PAUSE = 500;
const SLOWEST = 200;
const FASTEST = 16;

/** The pause halves each time after so many repeats. */
const REPEATS_PER_PACE = 10;

/** Runs something at once and, while it goes on, again and again at a growing pace until it is stopped. */
export function useHeldPress<Args extends unknown[]>(run: (...args: Args) => boolean) {
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	const latest = useEvent(run);
	const stop = useEvent(() => clearTimeout(timer.current));
	useEffect(() => stop, [stop]);

	return {
		start(...args: Args) {
			stop();
			const repeatAfter = (repeats: number) => {
				const pause = SLOWEST / 2 ** Math.floor(repeats / REPEATS_PER_PACE);
				timer.current = setTimeout(
					() => {
						if (latest(...args)) {
							repeatAfter(repeats + 1);
						}
					},
					Math.max(pause, FASTEST),
				);
			};
			if (latest(...args)) {
				timer.current = setTimeout(() => repeatAfter(0), PAUSE);
			}
		},
		stop,
	};
}
