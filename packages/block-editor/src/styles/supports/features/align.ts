import { type BlockType, getBlockSupport, hasBlockSupport } from '@veltrane/blocks';
import { WIDE_ALIGNMENTS } from '@veltrane/components/plain';
import { joinClasses } from '../presets/class-names';
import { type BlockSupportFeature, declareAttributes } from '../feature';

const ALIGNMENTS = ['left', 'center', 'right', 'wide', 'full'];

const isWide = (alignment: string): boolean => alignment in WIDE_ALIGNMENTS.alignments;

const isNeverWideOnPhones = (name: string): boolean =>
	(WIDE_ALIGNMENTS.excludeBlocks as readonly string[]).includes(name);

/** The alignments that a block type's supports allow. A list that names a wide one means it. */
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

/** Phones offer no wide headings. Those that a post holds are saved all the same. */
export function withoutWideAlignments(type: BlockType): BlockType {
	if (!isNeverWideOnPhones(type.name) || !align.hasSupport(type)) return type;
	const support = type.supports.align;
	const narrow = Array.isArray(support) ? support.filter((name) => !isWide(name)) : support;
	return { ...type, supports: { ...type.supports, align: narrow, alignWide: false } };
}

/** The alignments that blocks of a type know. */
export const getAlignmentsOf = (type: string | BlockType): string[] =>
	getValidAlignments(getBlockSupport(type, 'align'), hasBlockSupport(type, 'alignWide', true));

/** Whether a post can hold blocks of that type with this alignment, offered or not. */
export const isSaved = (type: BlockType, alignment: string): boolean =>
	(isWide(alignment) && isNeverWideOnPhones(type.name)) ||
	getAlignmentsOf(type).includes(alignment);

/** Where a block stands in the width of the post. */
export const align: BlockSupportFeature = {
	hasSupport: (type) => hasBlockSupport(type, 'align'),
	attributeKeys: ['align'],
	addAttribute: (type) =>
		// The empty one takes back a default.
		declareAttributes(type, { align: { type: 'string', enum: [...ALIGNMENTS, ''] } }),
	addSaveProps(props, type, { align: alignment }) {
		if (!isSaved(type, alignment)) return;
		props.className = joinClasses(`align${alignment}`, props.className);
	},
};
