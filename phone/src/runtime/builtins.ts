/**
 * Adds the built-in functions that a phone's engine has and this older edition of it lacks. Nothing else is
 * added, so that code which fails on a phone fails here too.
 */
function add(owner: object, members: Record<string, unknown>): void {
	for (const [name, value] of Object.entries(members)) {
		if (name in owner) continue;
		Object.defineProperty(owner, name, { value, writable: true, configurable: true });
	}
}

type Test = (value: unknown, index: number, list: unknown[]) => unknown;

function at(this: ArrayLike<unknown>, place: number) {
	const index = Math.trunc(place) || 0;
	return this[index < 0 ? index + this.length : index];
}

add(String.prototype, { at });
add(Array.prototype, {
	at,
	findLastIndex(this: unknown[], test: Test) {
		let index = this.length - 1;
		while (index >= 0 && !test(this[index], index, this)) index--;
		return index;
	},
	findLast(this: unknown[], test: Test) {
		return this[this.findLastIndex(test)];
	},
	toReversed(this: unknown[]) {
		return this.slice().reverse();
	},
	toSpliced(this: unknown[], ...change: [number, number]) {
		const copy = this.slice();
		copy.splice(...change);
		return copy;
	},
	with(this: unknown[], index: number, value: unknown) {
		return this.toSpliced(index, 1, value);
	},
});
add(Object, {
	hasOwn: (object: object, key: string) => Object.prototype.hasOwnProperty.call(object, key),
});
add(Promise, {
	withResolvers() {
		const ends = {};
		const promise = new Promise((resolve, reject) => Object.assign(ends, { resolve, reject }));
		return { promise, ...ends };
	},
});
add(globalThis, {
	global: globalThis,
	WeakRef: function (this: { deref(): object }, target: object) {
		this.deref = () => target;
	},
});
