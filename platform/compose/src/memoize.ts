interface Answer<Result> {
	args: unknown[];
	result: Result;
}

interface Branch<Result> {
	answer?: Answer<Result>;
	next: Map<unknown, Branch<Result>>;
}

/**
 * Remembers the answers of `compute` by the identity of its arguments. With `maxSize` only the
 * most recently used answers are kept.
 */
export function memoize<Args extends unknown[], Result>(
	compute: (...args: Args) => Result,
	{ maxSize = Infinity }: { maxSize?: number } = {},
): (...args: Args) => Result {
	const root: Branch<Result> = { next: new Map() };
	// A set keeps the order of insertion: the answer unused for longest stands first.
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

/** Removes the answer for these arguments, and the branches that led to it alone. */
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
