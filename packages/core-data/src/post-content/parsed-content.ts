import { type Block, parse, parseAgain, serialize } from '@veltrane/blocks';

interface ParsedContent {
	readonly content: string;
	readonly blocks: Block[];
}

/** What is known of a post before there is a record of it. */
let prepared: ParsedContent | undefined;

/**
 * The text of a post that the host gives, as the editor writes it when nobody changes anything. Its
 * blocks are kept for whoever asks for those of the record with this text.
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

/** Of each record, the first text that was parsed and the latest one: undo leads back to the first. */
const known = new WeakMap<object, readonly ParsedContent[]>();

/** The blocks of a record's text; the same ones for the same text, as long as the record is there. */
export function getContentBlocks(record: object, content: string): Block[] {
	const texts = known.get(record) ?? [];
	let parsed = texts.find((text) => text.content === content);
	if (!parsed) {
		parsed = parseContent(content, texts.at(-1)?.blocks);
		known.set(record, [...texts.slice(0, 1), parsed]);
	}
	return parsed.blocks;
}
