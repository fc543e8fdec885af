import type { CSSProperties } from 'react';
const ALIGNMENTS = ['left', 'right', 'center'];

/** Whether a block says with `align` how its text runs, as blocks did before `textAlign`. */
export const isTextAligned = ({ align }: { align?: string }): boolean =>
	ALIGNMENTS.includes(align ?? '');

export function migrateTextAlign<Attributes extends { align?: string }>(
	attributes: Attributes,
): Omit<Attributes, 'align'> & { align?: string; textAlign?: string } {
	if (!isTextAligned(attributes)) {
		return attributes;
	}
	const { align, ...others } = attributes;
	return { ...others, textAlign: align };
}

/** A stored alignment for a saved style, which takes whatever a post holds. */
export const asTextAlign = (align: string | undefined) => align as CSSProperties['textAlign'];
