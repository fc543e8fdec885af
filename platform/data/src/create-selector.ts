type Selector = (...args: never[]) => unknown;

/** What one argument list was answered with, and the arguments that may follow it. */
class ArgumentNode {
	dependants: readonly unknown[] | undefined;
	result: unknown;
	private primitives: Map<unknown, ArgumentNode> | undefined;
	private objects: WeakMap<object, ArgumentNode> | undefined;

	next(argument: unknown): ArgumentNode {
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

/**
 * A selector that keeps its answer for each argument list while the parts of the state that
 * `getDependants` names stay the same; without it, while the state does.
 */
export function createSelector<Select extends Selector>(
	select: Select,
	getDependants?: (...args: Parameters<Select>) => readonly unknown[],
): Select {
	const root = new ArgumentNode();
	return ((...args: Parameters<Select>) => {
		const dependants = getDependants ? getDependants(...args) : [args[0]];
		let length = args.length;
		while (length > 1 && args[length - 1] === undefined) {
			length--;
		}
		let node = root;
		for (let index = 1; index < length; index++) {
			node = node.next(args[index]);
		}
		if (!node.dependants || !hasSameItems(node.dependants, dependants)) {
			node.result = select(...args);
			node.dependants = dependants;
		}
		return node.result;
	}) as Select;
}
