import { getBlockAttributes } from '../attributes/read';
import { autop } from '../autop';
import { createBlock } from '../factory';
import { readGrammar, type Span } from '../grammar/read-grammar';
import {
	getBlockType,
	getFreeformContentHandlerName,
	getUnregisteredTypeHandlerName,
} from '../registry';
import { serializeRawBlock } from '../serialize/serialize-raw-block';
import { hasSource, keepBlockSource, keepPostSource } from '../serialize/source-text';
import type { Block, BlockType, RawBlock } from '../types';
import { convertLegacyBlockNameAndAttributes } from '../validation/convert-legacy-block';
import { applyBlockDeprecatedVersions } from '../validation/earlier-versions';
import { applyBuiltInValidationFixes } from '../validation/fix-class-name';
import { validateBlock } from '../validation/validate-block';

export interface ParseOptions {
	/** Accepted from earlier callers: nothing is logged anyway. */
	__unstableSkipMigrationLogs?: boolean;
}

/**
 * The blocks of a post. No text makes it fail: what can't be understood is kept, and written back as
 * it was read.
 */
export function parse(post: string, _options?: ParseOptions): Block[] {
	const text = post ?? '';
	const blocks = readGrammar<Block>(text, (rawBlock, innerBlocks, span) =>
		parseRawBlock(rawBlock, innerBlocks, { ...span, post: text }),
	);
	if (blocks.length > 0 && blocks.every(hasSource)) keepPostSource(blocks, text);
	return blocks;
}

/** One block, or nothing for white space and for what no registered type can hold. */
function parseRawBlock(
	source: RawBlock,
	innerBlocks: Block[],
	{ isClosed, ...place }: Span & { post: string },
): Block | undefined {
	let rawBlock = normalizeRawBlock(source);
	let type = getBlockType(rawBlock.blockName!);
	if (!type) {
		rawBlock = toUnregisteredBlock(rawBlock);
		type = getBlockType(rawBlock.blockName!);
	}
	if (!type || (holdsAnyHTML(type.name) && !rawBlock.innerHTML)) return undefined;

	const read = readBlock(rawBlock, innerBlocks, type);
	const block = applyBlockDeprecatedVersions(read, rawBlock, type);
	if (!block.isValid) block.__unstableBlockSource = source;

	// A block that was brought up to date is written in its new form.
	const isAsRead =
		!block.isValid ||
		(block === read && !isRenamed(source, rawBlock) && innerBlocks.every(hasSource));
	if (isClosed && isAsRead) {
		keepBlockSource(block, { ...place, isDelimited: source.blockName !== null });
	}
	return block;
}

const holdsAnyHTML = (name: string) =>
	name === getFreeformContentHandlerName() || name === getUnregisteredTypeHandlerName();

const isRenamed = (source: RawBlock, { blockName }: RawBlock) =>
	source.blockName !== blockName && !holdsAnyHTML(blockName!);

/** The raw block under its current name, its HTML without white space round it. */
function normalizeRawBlock(source: RawBlock): RawBlock {
	const freeform = getFreeformContentHandlerName();
	const name = source.blockName ?? freeform;
	const [blockName, attrs] = name
		? convertLegacyBlockNameAndAttributes(name, source.attrs ?? {})
		: [null, {}];
	let innerHTML = source.innerHTML.trim();
	if (blockName === 'core/freeform' && blockName === freeform) innerHTML = autop(innerHTML).trim();
	return { ...source, blockName, attrs, innerHTML };
}

/** Keeps the whole text of a block that no registered type can read. */
function toUnregisteredBlock(rawBlock: RawBlock): RawBlock {
	const { blockName: originalName, innerHTML } = rawBlock;
	const originalContent = serializeRawBlock(rawBlock, {
		isCommentDelimited: originalName !== null,
	});
	return {
		...rawBlock,
		blockName: getUnregisteredTypeHandlerName() ?? getFreeformContentHandlerName(),
		attrs: {
			originalName,
			originalContent,
			originalUndelimitedContent: serializeRawBlock(rawBlock, { isCommentDelimited: false }),
		},
		innerHTML: originalName ? originalContent : innerHTML,
	};
}

function readBlock({ innerHTML, attrs }: RawBlock, innerBlocks: Block[], type: BlockType): Block {
	const attributes = getBlockAttributes(type, innerHTML, attrs!);
	const block: Block = {
		...createBlock(type.name, attributes, innerBlocks),
		originalContent: innerHTML,
	};
	const validated = validate(block, type);
	return validated.isValid ? validated : validate(applyBuiltInValidationFixes(block, type), type);
}

function validate(block: Block, type: BlockType): Block {
	const [isValid, validationIssues] = validateBlock(block, type);
	return { ...block, isValid, validationIssues };
}
