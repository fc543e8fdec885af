import { setUndeclared } from '../attributes/undeclared';
import type { Block, BlockAttributeValues, BlockType, RawBlock } from '../types';
import {
	applyBlockDeprecatedVersions,
	findUndeclared,
	type UpToDate,
} from '../validation/earlier-versions';
import { createQueuedLogger } from '../validation/logger';
import type { Kind } from './kind';
import type { Likeness } from './known-block';

/**
 * The block as one of today, if another form or an earlier version of its type has saved it. One that holds
 * blocks which its type would never write isn't valid any more. Nothing comes back for a block that stays as it is.
 */
export function bringUpToDate(
	validated: Block,
	rawBlock: RawBlock,
	kind: Kind,
): UpToDate | undefined {
	const { type } = kind;
	const inOtherForm = validated.isValid
		? undefined
		: applyBlockDeprecatedVersions(validated, rawBlock, type, kind.otherForms);
	const today = inOtherForm?.block ?? validated;
	const versions = today.isValid ? kind.eligible : kind.earlierVersions;
	const upToDate = applyBlockDeprecatedVersions(today, rawBlock, type, versions);
	const block = upToDate?.block ?? today;
	if (validated.innerBlocks.length > 0 && block.isValid && !kind.holdsBlocks(block)) {
		return { block: withStrayBlocks(validated) };
	}
	return upToDate ?? (inOtherForm && { block });
}

/** Only its text as it was read keeps the blocks inside it. */
function withStrayBlocks(block: Block): Block {
	const logger = createQueuedLogger();
	logger.error('Block validation failed for `%s`: it cannot hold other blocks.', block.name);
	return { ...block, isValid: false, validationIssues: logger.getItems() };
}

/** Keeps with the block what its comment alone says. Blocks that look alike are asked once. */
export function keepUndeclared(
	block: Block,
	comment: BlockAttributeValues,
	type: BlockType,
	likeness: Likeness,
): void {
	// What is damaged may be of another version than others of its looks.
	const known: Likeness = block.isValid ? likeness : { isComplete: false };
	known.undeclared ??= findUndeclared(type, block, comment);
	known.isComplete = !known.undeclared;
	setUndeclared(type, block.attributes, known.undeclared);
}
