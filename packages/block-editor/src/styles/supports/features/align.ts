import { type BlockType, getBlockSupport, hasBlockSupport } from '@veltrane/blocks';
import { WIDE_ALIGNMENTS } from '@veltrane/components/plain';
import { joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';

const ALIGNMENTS = ['left', 'center', 'right', 'wide', 'full'];

const isWide = (alignment: string): boolean => alignment in WIDE_ALIGNMENTS.alignments;

const isNeverWideOnPhones = (name: string): boolean =>
	(WIDE_ALIGNMENTS.excludeBlocks as readonly string[]).includes(name);

/**
 * Returns the alignments that a block type's `align` support allows. Wide alignments that the support lists
 * by name need no `hasWideSupport`.
 */
export function getValidAlignments(
	support: unknown,
	hasWideSupport = true,
	isWideEnabled = true,
): string[] {
	const listed = Array.isArray(support)
		? ALIGNMENTS.filter((alignment) => support.includes(alignment))
		: ALIGNMENTS.filter(() => support === true);
	const allowsWide = isWideEnabled && (support !== true || hasWideSupport);
	return allowsWide ? listed : listed.filter((alignment) => !isWide(alignment));
}

/**
 * Removes the wide alignments from block types that are never wide on phones, such as headings. Where a post
 * has such an alignment, it is still saved.
 */
export function withoutWideAlignments(type: BlockType): BlockType {
	if (!isNeverWideOnPhones(type.name) || !align.hasSupport(type)) return type;
	const support = type.supports.align;
	const narrow = Array.isArray(support) ? support.filter((name) => !isWide(name)) : support;
	return { ...type, supports: { ...type.supports, align: narrow, alignWide: false } };
}

/** Returns the alignments that a block type supports. */
export const getAlignmentsOf = (type: string | BlockType): string[] =>
	getValidAlignments(getBlockSupport(type, 'align'), hasBlockSupport(type, 'alignWide', true));

/** Whether a block of this type is saved with the alignment, even if the editor doesn't offer that. */
export const isSaved = (type: BlockType, alignment: string): boolean =>
	(isWide(alignment) && isNeverWideOnPhones(type.name)) ||
	getAlignmentsOf(type).includes(alignment);

/** The block's alignment in the width of the post. */
export const align: BlockSupportFeature = {
	hasSupport: (type) => hasBlockSupport(type, 'align'),
	attributeKeys: ['align'],
	addAttribute: (type) =>
		// The empty string lets a user remove a default alignment.
		declareAttributes(type, { align: { type: 'string', enum: [...ALIGNMENTS, ''] } }),
	addSaveProps(props, type, { align: alignment }) {
		if (!isSaved(type, alignment)) return;
		props.className = joinClasses(`align${alignment}`, props.className);
	},
};
