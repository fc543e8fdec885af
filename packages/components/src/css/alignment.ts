import { getBlockType } from '@veltrane/blocks';

export const WIDE_ALIGNMENTS = {
	alignments: { wide: 'wide', full: 'full' },
	/** Blocks for which the phone offers neither wide nor full width. */
	excludeBlocks: ['core/heading'],
	/** Blocks that support full width but aren't containers. */
	notInnerContainers: ['core/image', 'core/separator', 'core/media-text', 'core/pullquote'],
} as const;

/** The widths above which layouts change. */
export const ALIGNMENT_BREAKPOINTS = {
	wide: 1024,
	large: 820,
	medium: 768,
	small: 680,
	mobile: 480,
} as const;

function canBeFullWidth(blockName: string): boolean {
	const align = getBlockType(blockName)?.supports.align;
	return Array.isArray(align) && align.includes(WIDE_ALIGNMENTS.alignments.full);
}

export const alignmentHelpers = {
	isFullWidth: (align: unknown): boolean => align === WIDE_ALIGNMENTS.alignments.full,
	isWideWidth: (align: unknown): boolean => align === WIDE_ALIGNMENTS.alignments.wide,
	isWider: (width: number, breakpoint: keyof typeof ALIGNMENT_BREAKPOINTS): boolean =>
		width > ALIGNMENT_BREAKPOINTS[breakpoint],
	/**
	 * Whether blocks of this type are containers, which set widths and margins, or can only be inside such a
	 * container.
	 */
	isContainerRelated: (blockName: string): boolean =>
		!(WIDE_ALIGNMENTS.notInnerContainers as readonly string[]).includes(blockName) &&
		(canBeFullWidth(blockName) ||
			Boolean(getBlockType(blockName)?.parent?.some((name) => canBeFullWidth(name)))),
};
