import { followedOf } from './followed-state';

interface Answer {
	readonly dependants: readonly unknown[];
	readonly value: unknown;
}

/** The answer for one argument list, and the arguments that may follow it in a longer one. */
class ArgumentNode {
	answer: Answer | undefined;
	private primitives: Map<unknown, ArgumentNode> | undefined;
	private objects: WeakMap<object, ArgumentNode> | undefined;

	/** The node of an argument list; arguments that are absent at its end make no difference. */
	at(args: readonly unknown[]): ArgumentNode {
		let length = args.length;
		while (length > 0 && args[length - 1] === undefined) {
			length--;
		}
		let node: ArgumentNode = this;
		for (let index = 0; index < length; index++) {
			node = node.next(args[index]);
		}
		return node;
	}

	private next(argument: unknown): ArgumentNode {
		const isObject = typeof argument === 'object' && argument !== null;
		const nodes = (
			isObject ? (this.objects ??= new WeakMap()) : (this.primitives ??= new Map())
		) as Map<unknown, ArgumentNode>;
		let node = nodes.get(argument);
		if (!node) {
			node = new ArgumentNode();
			nodes.set(argument, node);
		}
		return node;
	}
}

const hasSameItems = (a: readonly unknown[], b: readonly unknown[]) =>
	a.length === b.length && a.every((item, index) => Object.is(item, b[index]));

/** After so many new argument lists, those that weren't asked for again are forgotten. */
const GENERATION = 5000;

/**
 * A selector that keeps its answer for each argument list while the parts of the state that
 * `getDependants` names stay the same; without it, while the whole state does.
 */
export function createSelector<Selector extends (state: never, ...args: never[]) => unknown>(
	select: Selector,
	getDependants?: (...args: Parameters<Selector>) => readonly unknown[],
): Selector {
	let recent = new ArgumentNode();
	let former = recent;
	let count = 0;

	function answerAt(args: readonly unknown[]): ArgumentNode {
		const node = recent.at(args);
		if (node.answer) {
			return node;
		}
		if (++count > GENERATION) {
			former = recent;
			recent = new ArgumentNode();
			count = 0;
		}
		const renewed = recent.at(args);
		renewed.answer = former.at(args).answer;
		return renewed;
	}

	return ((state: never, ...args: never[]) => {
		const named = getDependants
			? getDependants(...([state, ...args] as never as Parameters<Selector>))
			: [state];
		const followed = followedOf(state);
		const dependants = followed ? named.map((part) => followed.identify(part)) : named;
		const node = answerAt(args);
		if (!node.answer || !hasSameItems(node.answer.dependants, dependants)) {
			node.answer = { dependants, value: select(state, ...args) };
		}
		return node.answer.value;
	}) as Selector;
}
