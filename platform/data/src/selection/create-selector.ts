import { followedOf } from './followed-state';

const UNANSWERED = Symbol('unanswered');

/**
 * A node in the tree of remembered answers: the answer for the keys that lead to this node, and the nodes for
 * further keys. Keys that are objects are held weakly, so that a node is released together with any object on
 * the way to it.
 */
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

/** Returns the arguments without undefined ones at the end, which make no difference. */
function withoutAbsentEnd(args: readonly unknown[]): readonly unknown[] {
	let length = args.length;
	while (length > 0 && args[length - 1] === undefined) {
		length--;
	}
	return length === args.length ? args : args.slice(0, length);
}

/**
 * The number of new answers after which old ones are dropped, unless they were used again. This limits the
 * answers for parts of the state that never change.
 */
const GENERATION = 5000;

/**
 * Returns a selector that remembers its answer for each argument list, for as long as the parts of the state
 * that `getDependants` returns stay the same. Without `getDependants`, the whole state must stay the same.
 * Answers are released together with these parts, because an answer can be as large as a whole post.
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
		// The number of dependants comes first, so that none of them can be taken for an argument.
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
