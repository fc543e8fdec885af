import type { BlockAttributeValues } from '@veltrane/blocks';

const ALIGNMENTS = ['left', 'right', 'center'];

/** Whether a block says with `align` how its text runs, as blocks did before `textAlign`. */
export const isTextAligned = ({ align }: BlockAttributeValues): boolean =>
	ALIGNMENTS.includes(align);

export function migrateTextAlign(attributes: BlockAttributeValues): BlockAttributeValues {
	if (!isTextAligned(attributes)) {
		return attributes;
	}
	const { align, ...others } = attributes;
	return { ...others, textAlign: align };
}
