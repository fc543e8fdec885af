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

/** A block that an earlier version of its type has read, converted to the attributes of the current version. */
interface UpToDate {
	block: Block;
	/**
	 * Whether the block is saved as it was read until the user edits it. This is so if the current format
	 * would lose more than the spelling of markup, or would make something active that wasn't active in the
	 * post.
	 */
	staysAsRead: boolean;
}

/**
 * Lets earlier versions of the block type read an invalid block, the newest version first, and converts the
 * block to the current version. A version with `isEligible` may also convert a valid block. Returns undefined
 * if no version fits. A version that would lose words or inner blocks doesn't fit.
 */
export function applyBlockDeprecatedVersions(
	read: Block,
	rawBlock: RawBlock,
	type: BlockType,
	versions = type.deprecated,
): UpToDate | undefined {
	let upToDate: UpToDate | undefined;
	// Most blocks have no versions to try. For these, a counter is faster on a phone than an iterator.
	for (let index = 0; index < (versions?.length ?? 0); index++) {
		const version = versions![index]!;
		const block = upToDate?.block ?? read;
		try {
			const isTried = !block.isValid || isEligible(version, block, rawBlock);
			if (isTried) upToDate = migrate(read, block, rawBlock.attrs ?? {}, type, version) ?? upToDate;
		} catch {
			// The error only means that this version didn't save the block, so the next one is tried.
		}
	}
	return upToDate;
}

function isEligible(version: BlockDeprecation, block: Block, blockNode: RawBlock): boolean {
	const { isEligible: test } = version;
	return Boolean(test?.(blockNode.attrs ?? {}, block.innerBlocks, { blockNode, block }));
}

/**
 * Reads the block's original HTML with an earlier version of its type. Returns undefined if this version
 * wouldn't save the same HTML.
 */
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
	// The current type may save something as HTML that was only in the block's comment, or link to an address
	// to which there was no link. Such new content is made harmless.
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
 * Returns the attributes in the block's comment that the earlier version doesn't know. If there are any, a
 * later version has saved the block, and its HTML only happens to look like that of the earlier one.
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
 * Returns the attributes in the block's comment that no version can read: neither the current type, nor the
 * version that has read the block, nor any other that may have saved it.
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

/**
 * Returns the block type as it was in the given version. Everything that the version doesn't define comes
 * from the current type.
 */
export function typeOfVersion(type: BlockType, version: BlockDeprecation): BlockType {
	const known = earlierTypes.get(version);
	if (known?.type === type) return known.earlierType;
	const earlierType = { ...omit(type, DEPRECATED_ENTRY_KEYS), ...version } as BlockType;
	earlierTypes.set(version, { type, earlierType });
	return earlierType;
}

/** Converts texts that earlier versions stored as HTML or as lists of nodes into rich text. */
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
