import { children } from '../attributes/nodes';
import { getBlockAttributes } from '../attributes/read';
import { canRead, setUndeclared } from '../attributes/undeclared';
import { toRichText } from '../attributes/value-types';
import { disarmMade, findTrace, hidesActing, holdsActing } from '../disarm/made-blocks';
import { DEPRECATED_ENTRY_KEYS } from '../store/constants';
import { omit } from '../store/omit';
import type { Block, BlockAttributeValues, BlockDeprecation, BlockType, RawBlock } from '../types';
import { withoutSavedClasses } from './fix-class-name';
import { findLoss, textsOf } from './keeps-content';
import { validateWithFixes } from './validate-block';

/** A block that an earlier version of its type has read, with the attributes of today's type. */
interface UpToDate {
	block: Block;
	/**
	 * Whether the block is written as it was read until somebody edits it: today's form would lose more than the
	 * spelling of markup, or do what the post didn't.
	 */
	staysAsRead: boolean;
}

/**
 * Has the type's earlier versions read an invalid block, the newest first, and brings it up to date. A version with
 * `isEligible` may take a valid block, too. Nothing comes back when no version fits. One that would lose words or inner
 * blocks doesn't fit.
 */
export function applyBlockDeprecatedVersions(
	read: Block,
	rawBlock: RawBlock,
	type: BlockType,
	versions = type.deprecated,
): UpToDate | undefined {
	let upToDate: UpToDate | undefined;
	// Most blocks have no version to try, and for those an iterator would cost a phone more than this counter.
	for (let index = 0; index < (versions?.length ?? 0); index++) {
		const version = versions![index]!;
		const block = upToDate?.block ?? read;
		try {
			const isTried = !block.isValid || isEligible(version, block, rawBlock);
			if (isTried) upToDate = migrate(read, block, rawBlock.attrs ?? {}, type, version) ?? upToDate;
		} catch {
			// A version that fails on this block isn't the one it was saved by.
		}
	}
	return upToDate;
}

function isEligible(version: BlockDeprecation, block: Block, blockNode: RawBlock): boolean {
	const { isEligible: test } = version;
	return Boolean(test?.(blockNode.attrs ?? {}, block.innerBlocks, { blockNode, block }));
}

/** The block as an earlier type reads the post's own HTML, if it would save that again. */
function readAs(earlierType: BlockType, block: Block, comment: BlockAttributeValues) {
	const attributes = getBlockAttributes(earlierType, block.originalContent ?? '', comment);
	const read = validateWithFixes({ ...block, isValid: true, attributes }, earlierType);
	return read.isValid ? read : undefined;
}

function migrate(
	read: Block,
	block: Block,
	commentAttributes: BlockAttributeValues,
	type: BlockType,
	version: BlockDeprecation,
): UpToDate | undefined {
	const earlierType = typeOfVersion(type, version);
	const candidate = readAs(earlierType, block, commentAttributes);
	if (!candidate) return undefined;

	let { attributes, innerBlocks } = candidate;
	if (version.migrate) {
		const result = version.migrate(attributes, innerBlocks);
		const [newAttributes, newInnerBlocks] = Array.isArray(result) ? result : [result];
		attributes = newAttributes ?? commentAttributes;
		innerBlocks = newInnerBlocks ?? innerBlocks;
	}
	const later = findLaterAttributes(read, commentAttributes, type, earlierType);
	if (later) attributes = withoutSavedClasses({ ...later, ...attributes }, type);
	const migrated = {
		...block,
		attributes: withRichText(attributes, type),
		innerBlocks,
		isValid: true,
		validationIssues: [],
	};
	const texts = textsOf(earlierType.attributes, candidate.attributes);
	const loss = findLoss(read, texts, migrated, type);
	if (loss === 'content') return undefined;
	// Today's type may write what stood in the comment alone, or link to an address that no link led to.
	const html = block.originalContent ?? '';
	const isSuspect = holdsActing(commentAttributes) || hidesActing(candidate, earlierType);
	const didAct = (text: string) =>
		findTrace(earlierType, candidate.attributes, text)?.acts === true;
	const upToDate = isSuspect
		? disarmMade([migrated], block.innerBlocks, html, didAct)[0]!
		: migrated;
	const undeclared = findUndeclared(type, read, commentAttributes, earlierType);
	setUndeclared(type, upToDate.attributes, undeclared);
	return { block: upToDate, staysAsRead: upToDate !== migrated || loss === 'markup' };
}

/**
 * The attributes in the block's comment that the earlier type doesn't know yet. So a later version has saved the block,
 * and its HTML only happens to look like that of the earlier one.
 */
function findLaterAttributes(
	read: Block,
	comment: BlockAttributeValues,
	type: BlockType,
	earlierType: BlockType,
): BlockAttributeValues | undefined {
	const names = Object.keys(comment).filter(
		(name) =>
			type.attributes[name]?.source === undefined &&
			read.attributes[name] !== undefined &&
			!Object.hasOwn(earlierType.attributes, name),
	);
	return names.length > 0
		? Object.fromEntries(names.map((name) => [name, read.attributes[name]]))
		: undefined;
}

/**
 * The attributes in the block's comment that nobody who knows the block can read: neither its type, nor the version that
 * has read the block, nor any other that may have saved it.
 */
export function findUndeclared(
	type: BlockType,
	block: Block,
	comment: BlockAttributeValues,
	reader = type,
): BlockAttributeValues | undefined {
	function maySave(version: BlockDeprecation): boolean {
		try {
			return readAs(typeOfVersion(type, version), block, comment) !== undefined;
		} catch {
			return false;
		}
	}
	const isTold = (name: string, value: unknown): boolean =>
		canRead(type.attributes, name, value) ||
		canRead(reader.attributes, name, value) ||
		Boolean(
			type.deprecated?.some(
				(version) => canRead(version.attributes, name, value) && maySave(version),
			),
		);
	const names = Object.keys(comment).filter((name) => !isTold(name, comment[name]));
	return names.length > 0
		? Object.fromEntries(names.map((name) => [name, comment[name]]))
		: undefined;
}

const earlierTypes = new WeakMap<BlockDeprecation, { type: BlockType; earlierType: BlockType }>();

/** The block type as it was in that version. It shares with today's type all that versions don't have of their own. */
export function typeOfVersion(type: BlockType, version: BlockDeprecation): BlockType {
	const known = earlierTypes.get(version);
	if (known?.type === type) return known.earlierType;
	const earlierType = { ...omit(type, DEPRECATED_ENTRY_KEYS), ...version } as BlockType;
	earlierTypes.set(version, { type, earlierType });
	return earlierType;
}

/** Makes rich text of what earlier versions kept as HTML or as lists of nodes. */
function withRichText(attributes: BlockAttributeValues, type: BlockType): BlockAttributeValues {
	const converted = { ...attributes };
	for (const [key, schema] of Object.entries(type.attributes)) {
		if (schema.type !== 'rich-text') continue;
		const value: unknown = attributes[key];
		const html: unknown = Array.isArray(value) ? children.toHTML(value) : value;
		if (typeof html === 'string') converted[key] = toRichText(html, schema);
	}
	return converted;
}
