import type { BlockType } from '@veltrane/blocks';

/** What the function finds out about a block type, found out once: posts have many blocks of few types. */
export function perType<Fact>(find: (type: BlockType) => Fact): (type: BlockType) => Fact {
	const facts = new WeakMap<BlockType, { fact: Fact }>();
	return (type) => {
		let known = facts.get(type);
		if (!known) {
			known = { fact: find(type) };
			facts.set(type, known);
		}
		return known.fact;
	};
}
