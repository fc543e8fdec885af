import { useSelect } from '@veltrane/data/react';
import { store } from '../../store';
import { useLayout } from './layout-context';
import type { Layout } from './layout-types';

export const BLOCK_ALIGNMENTS = ['none', 'left', 'center', 'right', 'wide', 'full'] as const;

export type BlockAlignment = (typeof BLOCK_ALIGNMENTS)[number];

/** Which of the alignments a container with this layout allows its blocks; none where there is no choice. */
export function getAllowedAlignments(
	wanted: readonly string[],
	{ type = 'default', alignments }: Layout,
	isWideAllowed: boolean,
): BlockAlignment[] {
	// Rows and grids place their blocks themselves.
	if (type !== 'default' && type !== 'constrained') return [];
	const isAllowed = (name: BlockAlignment) =>
		alignments ? alignments.includes(name) : isWideAllowed || (name !== 'wide' && name !== 'full');
	const allowed = BLOCK_ALIGNMENTS.filter(
		(name) => (name === 'none' || wanted.includes(name)) && isAllowed(name),
	);
	return allowed.some((name) => name !== 'none') ? allowed : [];
}

/** The same for the container around. */
export function useAllowedBlockAlignments(
	wanted: readonly string[] = BLOCK_ALIGNMENTS,
): BlockAlignment[] {
	const isWideAllowed = useSelect((select) => select(store).getSettings().alignWide, []);
	return getAllowedAlignments(wanted, useLayout(), isWideAllowed);
}
