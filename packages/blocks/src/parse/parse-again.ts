import { keepTextOfPost } from '../serialize/post-source';
import { serialize } from '../serialize/serialize';
import type { Block } from '../types';
import { parse } from './parse';

/**
 * Parses a text that replaces the text of the blocks in `before`. Blocks whose text is the same stay the same
 * objects: they can still be found by their ids, and both versions of the post share them.
 */
export function parseAgain(text: string, before: readonly Block[]): Block[] {
	if (before.length === 0) return parse(text);
	const known = new Map<string, Block[]>();
	for (const block of before) {
		const own = serialize(block);
		const alike = known.get(own);
		if (alike) alike.push(block);
		else known.set(own, [block]);
	}
	const parsed = parse(text);
	const kept = parsed.map((block) => known.get(serialize(block))?.shift());
	const changed = parsed.filter((_block, index) => !kept[index]);
	if (changed.length === parsed.length) return parsed;
	// Each block keeps the whole text from which it was parsed, and all blocks of that text, in memory. So
	// the changed blocks are parsed once more, from a text that contains only them.
	const alone = parse(changed.map((block) => serialize(block)).join('\n\n'));
	const added = alone.length === changed.length ? alone : changed;
	const blocks = kept.map((block) => block ?? added.shift()!);
	const written = serialize(parsed);
	if (serialize(blocks) !== written) keepTextOfPost(blocks, written);
	return blocks;
}
