interface Answer<Result> {
	args: unknown[];
	result: Result;
}

interface Branch<Result> {
	answer?: Answer<Result>;
	next: Map<unknown, Branch<Result>>;
}

/**
 * Returns a function that remembers the results of `compute` by the identity of the arguments. With
 * `maxSize`, only the most recently used results are kept.
 */
export function memoize<Args extends unknown[], Result>(
	compute: (...args: Args) => Result,
	{ maxSize = Infinity }: { maxSize?: number } = {},
): (...args: Args) => Result {
	const root: Branch<Result> = { next: new Map() };
	// A set keeps the order of insertion, so the answer that was unused for longest comes first.
	const byAge = new Set<Answer<Result>>();

	return (...args) => {
		let branch = root;
		for (const arg of args) {
			let next = branch.next.get(arg);
			if (!next) {
				next = { next: new Map() };
				branch.next.set(arg, next);
			}
			branch = next;
		}
		const answer = branch.answer ?? { args, result: compute(...args) };
		branch.answer = answer;
		if (maxSize < Infinity) {
			byAge.delete(answer);
			byAge.add(answer);
			if (byAge.size > maxSize) {
				const [oldest] = byAge;
				byAge.delete(oldest!);
				forget(root, oldest!.args);
			}
		}
		return answer.result;
	};
}

/** Removes the answer for these arguments, and the branches that lead only to it. */
function forget<Result>(branch: Branch<Result>, args: unknown[], depth = 0): void {
	if (depth === args.length) {
		branch.answer = undefined;
		return;
	}
	const next = branch.next.get(args[depth]);
	if (!next) {
		return;
	}
	forget(next, args, depth + 1);
	if (!next.answer && next.next.size === 0) {
		branch.next.delete(args[depth]);
	}
}
