// `any` is allowed here: each step takes what the step before it returns, and no finite number of signatures
// covers all such chains.
// oxlint-disable-next-line typescript/no-explicit-any
type Step = (value: any) => any;

/** Returns a function that runs the steps from first to last, each with the result of the one before. */
export function pipe<Result = unknown, Value = unknown>(
	...steps: Step[]
): (value: Value) => Result {
	return (value) => steps.reduce<unknown>((result, step) => step(result), value) as Result;
}

/**
 * Like `pipe`, but runs the steps from last to first: of several wrappers around a view, the first one is
 * outermost.
 */
export function compose<Result = unknown, Value = unknown>(
	...steps: Step[]
): (value: Value) => Result {
	return (value) => steps.reduceRight<unknown>((result, step) => step(result), value) as Result;
}
