import type { CSSProperties } from 'react';
const ALIGNMENTS = ['left', 'right', 'center'];

/** Whether `align` contains the alignment of the block's text, which `textAlign` contains now. */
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

/** Returns a stored alignment with the type of the CSS property. The value isn't checked. */
export const asTextAlign = (align: string | undefined) => align as CSSProperties['textAlign'];
