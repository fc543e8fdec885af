import { readAttributes } from '../attributes/read';
import { setUndeclared } from '../attributes/undeclared';
import { autop } from '../autop';
import { createClientId } from '../creation/client-id';
import { closerOf } from '../grammar/write-delimiters';
import {
	createFreeform,
	type Finding,
	type PostBuilder,
	readGrammar,
} from '../grammar/read-grammar';
import {
	getBlockType,
	getFreeformContentHandlerName,
	getUnregisteredTypeHandlerName,
} from '../registration/registry';
import { serializeRawBlock } from '../serialize/serialize-raw-block';
import { type Place, PostSource } from '../serialize/post-source';
import type { Block, BlockAttributeValues, BlockType, RawBlock } from '../types';
import { convertLegacyBlockNameAndAttributes } from '../validation/convert-legacy-block';
import { applyBlockDeprecatedVersions, findUndeclared } from '../validation/earlier-versions';
import { createQueuedLogger } from '../validation/logger';
import { validateWithFixes } from '../validation/validate-block';
import { createKind, type Kind } from './kind';
import type { Likeness } from './known-block';

export interface ParseOptions {
	/** Has no effect, because nothing is logged. Older callers still pass it. */
	__unstableSkipMigrationLogs?: boolean;
}

/**
 * Returns the blocks of a post. This never fails: content that can't be understood is kept, and is saved as
 * it was read.
 */
export function parse(post: string, _options?: ParseOptions): Block[] {
	const source = new PostSource(post ?? '');
	const blocks = readGrammar(source.text, new BlockBuilder(source));
	source.complete(blocks);
	return blocks;
}

class BlockBuilder implements PostBuilder<Block> {
	/** The kinds of blocks by their names in the post; null if there is no block type for a name. */
	private readonly kinds = new Map<string, Kind | null>();
	private readonly freeformName = getFreeformContentHandlerName();
	private readonly unregisteredName = getUnregisteredTypeHandlerName();

	constructor(private readonly source: PostSource) {}

	block(rawBlock: RawBlock, innerBlocks: Block[], finding: Finding): Block | undefined {
		const { start, end, isClosed } = finding;
		const closer = isClosed ? '' : `\n${closerOf(rawBlock.blockName!)}`;
		const place = { start, end, isDelimited: true, closer };
		const kind = this.kindOf(rawBlock.blockName!);
		if (kind) {
			try {
				if (!kind.isHolder) {
					return this.registered(rawBlock, innerBlocks, kind, place, finding.commentText);
				}
				// A block such as classic content saves only its own HTML, so any inner blocks would be lost.
				// With inner blocks, it's kept like a block of an unknown type.
				if (innerBlocks.length === 0) {
					return this.holder(kind.type, rawBlock.innerHTML, rawBlock.attrs ?? {}, place);
				}
			} catch (error) {
				// An error in a block type must not keep the post from opening. The block is kept like one of
				// an unknown type.
				console.error(error);
			}
		}
		return this.unregistered(rawBlock, innerBlocks, place);
	}

	freeform(html: string, start: number, end: number): Block | undefined {
		// White space between two blocks isn't a block.
		if (html.trim() === '') return undefined;
		const place = { start, end, isDelimited: false, closer: '' };
		const type = this.freeformName && getBlockType(this.freeformName);
		return type
			? this.holder(type, html, {}, place)
			: this.unregistered(createFreeform(html), [], place);
	}

	holdsText(name: string): boolean {
		return this.kindOf(name)?.isHolder ?? true;
	}

	private kindOf(name: string): Kind | null {
		let kind = this.kinds.get(name);
		if (kind === undefined) {
			const [currentName] = convertLegacyBlockNameAndAttributes(name, {});
			const type = getBlockType(currentName);
			const isHolder = currentName === this.freeformName || currentName === this.unregisteredName;
			kind = type ? createKind(type, currentName !== name, isHolder) : null;
			this.kinds.set(name, kind);
		}
		return kind;
	}

	private registered(
		rawBlock: RawBlock,
		innerBlocks: Block[],
		kind: Kind,
		place: Place,
		commentText: string,
	): Block {
		const { type } = kind;
		const current = kind.isRenamed ? withCurrentName(rawBlock) : rawBlock;
		const comment = current.attrs ?? {};
		const html = rawBlock.innerHTML.trim();
		const own = withoutBlanks(rawBlock, html);
		const { attributes, isAsSaved, likeness } = kind.reader.read(own, comment, commentText);
		const read = this.create(kind.name, html, attributes, innerBlocks);
		const validated = isAsSaved ? read : validateWithFixes(read, type, own);

		const inOtherForm = validated.isValid
			? undefined
			: applyBlockDeprecatedVersions(validated, current, type, kind.otherForms);
		const asToday = inOtherForm?.block ?? validated;
		const versions = asToday.isValid ? kind.eligible : kind.earlierVersions;
		const upToDate = applyBlockDeprecatedVersions(asToday, current, type, versions);
		let block = upToDate?.block ?? asToday;
		if (innerBlocks.length > 0 && block.isValid && !kind.holdsBlocks(block)) {
			block = withStrayBlocks(validated);
		}
		if (!block.isValid) block.__unstableBlockSource = rawBlock;

		// If another version of the type has read the block, `applyBlockDeprecatedVersions` has already kept
		// the attributes that the type doesn't declare.
		if (!likeness.isComplete && block.attributes === validated.attributes) {
			keepUndeclared(type, validated, comment, likeness);
		}

		const isAsRead = !upToDate && !kind.isRenamed && this.source.hasAll(innerBlocks);
		// An invalid block is saved as the HTML from which it was read, including its inner blocks. So is a
		// block that would lose something in the current format.
		if (isAsRead || !block.isValid || upToDate?.staysAsRead) this.source.keep(block, place);
		else this.source.leave(block);
		return block;
	}

	/**
	 * Creates a block that consists only of its HTML: classic content, or a block of the type that stands for
	 * unknown blocks.
	 */
	private holder(
		type: BlockType,
		innerHTML: string,
		attributes: BlockAttributeValues,
		place: Place,
	): Block | undefined {
		const isClassic = type.name === 'core/freeform' && type.name === this.freeformName;
		const html = isClassic ? autop(innerHTML.trim()).trim() : innerHTML.trim();
		if (!html) return undefined;
		const block = this.create(type.name, html, readAttributes(type, html, attributes), []);
		this.source.keep(block, place);
		return block;
	}

	private unregistered(rawBlock: RawBlock, innerBlocks: Block[], place: Place): Block | undefined {
		const type = getBlockType(this.unregisteredName ?? this.freeformName ?? '');
		if (!type) return undefined;
		const current = rawBlock.blockName ? withCurrentName(rawBlock) : rawBlock;
		const originalContent = serializeRawBlock(current);
		const attributes = {
			originalName: current.blockName,
			originalContent,
			originalUndelimitedContent: serializeRawBlock(current, { isCommentDelimited: false }),
		};
		const block = this.create(
			type.name,
			originalContent,
			readAttributes(type, originalContent, attributes),
			innerBlocks,
		);
		this.source.keep(block, place);
		return block;
	}

	private create(
		name: string,
		originalContent: string,
		attributes: BlockAttributeValues,
		innerBlocks: Block[],
	): Block {
		return {
			clientId: createClientId(),
			name,
			isValid: true,
			attributes,
			innerBlocks,
			originalContent,
			validationIssues: this.source.noIssues,
		};
	}
}

function withCurrentName(rawBlock: RawBlock): RawBlock {
	const name = rawBlock.blockName!;
	const [blockName, attrs] = convertLegacyBlockNameAndAttributes(name, rawBlock.attrs ?? {});
	return blockName === name ? rawBlock : { ...rawBlock, blockName, attrs };
}

/**
 * Returns the block as an invalid one. Its type wouldn't save the inner blocks, but an invalid block is saved
 * as it was read.
 */
function withStrayBlocks(block: Block): Block {
	const logger = createQueuedLogger();
	logger.error('Block validation failed for `%s`: it cannot hold other blocks.', block.name);
	return { ...block, isValid: false, validationIssues: logger.getItems() };
}

/**
 * Keeps attributes from the block's comment that its type doesn't declare. Of blocks that look alike, only
 * one is searched for them.
 */
function keepUndeclared(
	type: BlockType,
	block: Block,
	comment: BlockAttributeValues,
	likeness: Likeness,
): void {
	// An invalid block is searched itself: it may have been saved by another version of the type than the
	// valid blocks that look like it.
	const known: Likeness = block.isValid ? likeness : { isComplete: false };
	known.undeclared ??= findUndeclared(type, block, comment);
	known.isComplete = !known.undeclared;
	setUndeclared(type, block.attributes, known.undeclared);
}

/**
 * Returns the block's HTML without the white space between its inner blocks, as the block type would save it.
 */
function withoutBlanks({ innerBlocks, innerContent }: RawBlock, html: string): string {
	if (innerBlocks.length === 0) return html;
	let own = '';
	for (const piece of innerContent) if (piece?.trim()) own += piece;
	return own.trim();
}
