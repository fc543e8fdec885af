import { followedOf } from './followed-state';

const UNANSWERED = Symbol('unanswered');

/** An answer, and those that are found behind further keys. It lives no longer than any object on the way to it. */
class AnswerNode {
	answer: unknown = UNANSWERED;
	private primitives: Map<unknown, AnswerNode> | undefined;
	private objects: WeakMap<object, AnswerNode> | undefined;

	at(keys: readonly unknown[]): AnswerNode {
		let node: AnswerNode = this;
		for (const key of keys) {
			node = node.next(key);
		}
		return node;
	}

	private next(key: unknown): AnswerNode {
		const isObject = typeof key === 'function' || (typeof key === 'object' && key !== null);
		const nodes = (
			isObject ? (this.objects ??= new WeakMap()) : (this.primitives ??= new Map())
		) as Map<unknown, AnswerNode>;
		let node = nodes.get(key);
		if (!node) {
			node = new AnswerNode();
			nodes.set(key, node);
		}
		return node;
	}
}

/** Arguments that are absent at the end of their list make no difference. */
function withoutAbsentEnd(args: readonly unknown[]): readonly unknown[] {
	let length = args.length;
	while (length > 0 && args[length - 1] === undefined) {
		length--;
	}
	return length === args.length ? args : args.slice(0, length);
}

/** After so many new answers, those that weren't asked for again are forgotten, should what they rest on last. */
const GENERATION = 5000;

/**
 * A selector that keeps its answer for each argument list while the parts of the state that
 * `getDependants` names stay the same; without it, while the whole state does. With one of those parts
 * its answers go too: they can hold as much as a whole post.
 */
export function createSelector<Selector extends (state: never, ...args: never[]) => unknown>(
	select: Selector,
	getDependants?: (...args: Parameters<Selector>) => readonly unknown[],
): Selector {
	let recent = new AnswerNode();
	let former = recent;
	let count = 0;

	return ((state: never, ...args: never[]) => {
		const named = getDependants
			? getDependants(...([state, ...args] as never as Parameters<Selector>))
			: [state];
		const followed = followedOf(state);
		const dependants = followed ? named.map((part) => followed.identify(part)) : named;
		// Their number tells them from the arguments behind them.
		const keys = [dependants.length, ...dependants, ...withoutAbsentEnd(args)];
		let node = recent.at(keys);
		if (node.answer === UNANSWERED) {
			if (++count > GENERATION) {
				former = recent;
				recent = new AnswerNode();
				count = 0;
				node = recent.at(keys);
			}
			const known = former.at(keys).answer;
			node.answer = known === UNANSWERED ? select(state, ...args) : known;
		}
		return node.answer;
	}) as Selector;
}
