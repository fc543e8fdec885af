import { DelimiterReader } from './read-delimiter';

/** Returns the start positions of the delimiters that have no partner of the same name. */
export function findUnpaired(text: string): ReadonlySet<number> {
	const unpaired = new Set<number>();
	const waiting = new Map<string, number[]>();
	for (const delimiter = new DelimiterReader(text); delimiter.next();) {
		const { name, kind, start } = delimiter;
		const openers = waiting.get(name) ?? [];
		waiting.set(name, openers);
		if (kind === 'opener') openers.push(start);
		else if (kind === 'closer' && openers.pop() === undefined) unpaired.add(start);
	}
	for (const openers of waiting.values()) for (const start of openers) unpaired.add(start);
	return unpaired;
}

const TAG = /<(\/?)(?!(?:br|hr|img|input|source|track|wbr)\b)[a-z]/gi;

/** Returns how many more start tags than end tags a piece of saved markup has. */
export function countOpened(html: string): number {
	let count = 0;
	TAG.lastIndex = 0;
	for (let tag = TAG.exec(html); tag; tag = TAG.exec(html)) count += tag[1] ? -1 : 1;
	return count;
}
