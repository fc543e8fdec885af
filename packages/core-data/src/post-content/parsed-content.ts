import { type Block, parse, parseAgain, serialize } from '@veltrane/blocks';

interface ParsedContent {
	readonly content: string;
	readonly blocks: Block[];
}

/** The parsed text of a post that has no record yet. */
let prepared: ParsedContent | undefined;

/**
 * Returns the text of a post from the host as the editor writes it without changes. The parsed blocks are
 * stored for the record that will have this text.
 */
export function prepareContent(html: string): string {
	const blocks = parse(html);
	const content = serialize(blocks);
	prepared = { content, blocks };
	return content;
}

function parseContent(content: string, before: readonly Block[] = []): ParsedContent {
	const isPrepared = prepared?.content === content;
	const parsed = isPrepared ? prepared! : { content, blocks: parseAgain(content, before) };
	prepared = isPrepared ? undefined : prepared;
	return parsed;
}

/** For each record, the first text that was parsed, to which undo can lead back, and the latest one. */
const known = new WeakMap<object, readonly ParsedContent[]>();

/** Returns the blocks of a record's text. The same text gives the same blocks, as long as the record exists. */
export function getContentBlocks(record: object, content: string): Block[] {
	const texts = known.get(record) ?? [];
	let parsed = texts.find((text) => text.content === content);
	if (!parsed) {
		parsed = parseContent(content, texts.at(-1)?.blocks);
		known.set(record, [...texts.slice(0, 1), parsed]);
	}
	return parsed.blocks;
}
