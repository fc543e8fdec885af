// The steps' types chain through whatever their callers pass; no finite signature covers them all.
// oxlint-disable-next-line typescript/no-explicit-any
type Step = (value: any) => any;

/** One function that runs the steps first to last, each on the result of the one before. */
export function pipe<Result = unknown, Value = unknown>(
	...steps: Step[]
): (value: Value) => Result {
	return (value) => steps.reduce<unknown>((result, step) => step(result), value) as Result;
}

/** Like `pipe`, run last to first: of wrappers around a view, the first one ends up outermost. */
export function compose<Result = unknown, Value = unknown>(
	...steps: Step[]
): (value: Value) => Result {
	return (value) => steps.reduceRight<unknown>((result, step) => step(result), value) as Result;
}
