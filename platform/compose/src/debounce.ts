/** A function that can run a call later. `cancel` drops the waiting call, and `flush` runs it at once. */
export interface Deferred<Args extends unknown[]> {
	(...args: Args): void;
	cancel(): void;
	flush(): void;
}

/** Runs `callback` once, `wait` ms after the last call of a burst, with that call's arguments. */
export function debounce<Args extends unknown[]>(
	callback: (...args: Args) => void,
	wait: number,
): Deferred<Args> {
	let timer: ReturnType<typeof setTimeout> | undefined;
	let waiting: Args | undefined;

	const run = () => {
		const args = waiting;
		cancel();
		if (args) {
			callback(...args);
		}
	};
	const cancel = () => {
		clearTimeout(timer);
		waiting = undefined;
	};
	const debounced = (...args: Args) => {
		clearTimeout(timer);
		waiting = args;
		timer = setTimeout(run, wait);
	};
	return Object.assign(debounced, { cancel, flush: run });
}

/** Runs `callback` at once, then at most every `wait` ms; the last call of a burst always runs. */
export function throttle<Args extends unknown[]>(
	callback: (...args: Args) => void,
	wait: number,
): Deferred<Args> {
	let timer: ReturnType<typeof setTimeout> | undefined;
	let waiting: Args | undefined;

	const run = (args: Args) => {
		waiting = undefined;
		timer = setTimeout(settle, wait);
		callback(...args);
	};
	const settle = () => {
		timer = undefined;
		if (waiting) {
			run(waiting);
		}
	};
	const cancel = () => {
		clearTimeout(timer);
		timer = undefined;
		waiting = undefined;
	};
	const flush = () => {
		clearTimeout(timer);
		settle();
	};
	const throttled = (...args: Args) => {
		if (timer === undefined) {
			run(args);
		} else {
			waiting = args;
		}
	};
	return Object.assign(throttled, { cancel, flush });
}
