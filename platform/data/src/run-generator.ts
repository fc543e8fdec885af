/**
 * Runs a generator action to its end. Each yielded value is passed to `perform`, whose result goes back into
 * the generator.
 */
export async function runGenerator(
	routine: Generator<unknown, unknown>,
	perform: (yielded: unknown) => unknown,
): Promise<unknown> {
	let step = routine.next();
	while (!step.done) {
		let result: unknown;
		try {
			result = perform(step.value);
			// Results that aren't promises are used at once, so that such steps are done when `dispatch`
			// returns. One example is marking a request as running.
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
