import { readAttributes } from '../attributes/read';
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
import { validateWithFixes } from '../validation/validate-block';
import { createKind, type Kind } from './kind';
import { bringUpToDate, keepUndeclared } from './up-to-date';

export interface ParseOptions {
	/** Accepted from earlier callers: nothing is logged anyway. */
	__unstableSkipMigrationLogs?: boolean;
}

/**
 * The blocks of a post. No text makes it fail: what can't be understood is kept, and written back as
 * it was read.
 */
export function parse(post: string, _options?: ParseOptions): Block[] {
	const source = new PostSource(post ?? '');
	const blocks = readGrammar(source.text, new BlockBuilder(source));
	source.complete(blocks);
	return blocks;
}

class BlockBuilder implements PostBuilder<Block> {
	/** Null for names that nobody registered. */
	private readonly kinds = new Map<string, Kind | null>();
	private readonly freeformName = getFreeformContentHandlerName();
	private readonly unregisteredName = getUnregisteredTypeHandlerName();

	constructor(private readonly source: PostSource) {}

	block(rawBlock: RawBlock, innerBlocks: Block[], finding: Finding): Block | undefined {
		const { start, end, isClosed } = finding;
		const closer = isClosed ? '' : `\n${closerOf(rawBlock.blockName!)}`;
		const place = { start, end, isDelimited: true, closer };
		const kind = this.kindOf(rawBlock.blockName!);
		try {
			if (kind && !kind.isHolder) {
				return this.registered(rawBlock, innerBlocks, kind, place, finding.commentText);
			}
			// Holders write no blocks but the text that they hold.
			if (kind && innerBlocks.length === 0) {
				return this.holder(kind.type, rawBlock.innerHTML, rawBlock.attrs ?? {}, place);
			}
		} catch (error) {
			// One odd type doesn't keep a post from opening: its blocks stay as they are.
			console.error(error);
		}
		return this.unregistered(rawBlock, innerBlocks, place);
	}

	freeform(html: string, start: number, end: number): Block | undefined {
		// Only the white space between two blocks, for the most part.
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
		const current = kind.isRenamed ? withCurrentName(rawBlock) : rawBlock;
		const comment = current.attrs ?? {};
		const html = rawBlock.innerHTML.trim();
		const own = withoutBlanks(rawBlock, html);
		const { attributes, isAsSaved, likeness } = kind.reader.read(own, comment, commentText);
		const read = this.create(kind.name, html, attributes, innerBlocks);
		const validated = isAsSaved ? read : validateWithFixes(read, kind.type, own);

		const upToDate = bringUpToDate(validated, current, kind);
		const block = upToDate?.block ?? validated;
		// An earlier version that has read the block sees to this itself.
		if (!likeness.isComplete && block.attributes === validated.attributes) {
			keepUndeclared(validated, comment, kind.type, likeness);
		}
		if (!block.isValid) block.__unstableBlockSource = rawBlock;

		const isAsRead = !kind.isRenamed && this.source.hasAll(innerBlocks);
		// What nobody understands keeps its text, with all inside it.
		if (!block.isValid || (upToDate?.staysAsRead ?? isAsRead)) this.source.keep(block, place);
		else this.source.leave(block);
		return block;
	}

	/** A block that holds any HTML there is: classic content, or a block that nobody can read. */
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

/** A block's own HTML as save views write it: inner blocks stand there without white space between them. */
function withoutBlanks({ innerBlocks, innerContent }: RawBlock, html: string): string {
	if (innerBlocks.length === 0) return html;
	let own = '';
	for (const piece of innerContent) if (piece?.trim()) own += piece;
	return own.trim();
}
