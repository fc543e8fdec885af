/** Runs a generator action to its end; what `perform` makes of each yielded value goes back into it. */
export async function runGenerator(
	routine: Generator<unknown, unknown>,
	perform: (yielded: unknown) => unknown,
): Promise<unknown> {
	let step = routine.next();
	while (!step.done) {
		let result: unknown;
		try {
			result = perform(step.value);
			// What needs no waiting is done when the dispatch returns, such as marking a request as running.
			if (isThenable(result)) {
				result = await result;
			}
		} catch (error) {
			step = routine.throw(error);
			continue;
		}
		step = routine.next(result);
	}
	return perform(step.value);
}

export function isGenerator(value: unknown): value is Generator<unknown, unknown> {
	const candidate = value as Partial<Generator> | null | undefined;
	return typeof candidate?.next === 'function' && typeof candidate.throw === 'function';
}

const isThenable = (value: unknown): value is PromiseLike<unknown> =>
	typeof (value as Partial<PromiseLike<unknown>> | null | undefined)?.then === 'function';
