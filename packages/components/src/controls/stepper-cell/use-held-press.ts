import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';

/**
 * The delays of a held button, in milliseconds. After `PAUSE`, repeats begin at intervals of `SLOWEST`, which
 * become shorter down to `FASTEST`. So the first repeat comes after `PAUSE` and `SLOWEST` together.
 */
const PAUSE = 500;
const SLOWEST = 200;
const FASTEST = 16;

/** The delay between repeats is halved each time after this number of repeats. */
const REPEATS_PER_PACE = 10;

/** Runs a function at once, and repeats it faster and faster until it returns false or `stop` is called. */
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
