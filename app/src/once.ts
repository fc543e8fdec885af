/** The function, called the first time only; later calls give the first one's result. */
export function once<Result>(first: () => Result): () => Result {
	let called: { result: Result } | undefined;
	return () => {
		called ??= { result: first() };
		return called.result;
	};
}
