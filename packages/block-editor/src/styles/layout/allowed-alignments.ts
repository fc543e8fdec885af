import { useSelect } from '@veltrane/data/react';
import { store } from '../../store';
import { useLayout } from './layout-context';
import { getLayoutType } from './layout-types';
import { type AlignmentEntry, BLOCK_ALIGNMENTS, type BlockAlignment, type Layout } from './types';

interface Theme {
	alignWide?: boolean;
	supportsLayout?: boolean;
	isBlockBasedTheme?: boolean;
}

const isKnown = (name: string): name is BlockAlignment =>
	(BLOCK_ALIGNMENTS as readonly string[]).includes(name);

function getOffered(names: BlockAlignment[], stored: Layout, theme: Theme): AlignmentEntry[] {
	// The layout comes from the post, so its members may have any type.
	const type = stored.type || 'default';
	const alignments = Array.isArray(stored.alignments) ? stored.alignments : undefined;
	if (theme.supportsLayout) {
		const layout = { ...stored, alignments };
		const entries = getLayoutType(type)?.getAlignments(layout, theme.isBlockBasedTheme) ?? [];
		return entries.filter(({ name }) => names.includes(name));
	}
	// Flex and grid layouts position their blocks themselves, so the blocks have no alignment.
	if (type !== 'default' && type !== 'constrained') return [];
	const isAllowed = (name: BlockAlignment) =>
		alignments?.includes(name) ?? (theme.alignWide || (name !== 'wide' && name !== 'full'));
	return names.filter(isAllowed).map((name) => ({ name }));
}

/** The alignments that a container with this layout allows its blocks. Empty when there is nothing to choose. */
export function getAllowedAlignments(
	wanted: readonly string[],
	layout: Layout,
	theme: Theme,
): AlignmentEntry[] {
	const names = (wanted.includes('none') ? wanted : ['none', ...wanted]).filter(isKnown);
	const offered = getOffered(names, layout, theme);
	return offered.some(({ name }) => name !== 'none') ? offered : [];
}

/** The alignments that the current block's container allows it. */
export function useAllowedBlockAlignments(
	wanted: readonly string[] = BLOCK_ALIGNMENTS,
): AlignmentEntry[] {
	const theme = useSelect((select) => {
		const { alignWide, supportsLayout, __unstableIsBlockBasedTheme } = select(store).getSettings();
		return { alignWide, supportsLayout, isBlockBasedTheme: Boolean(__unstableIsBlockBasedTheme) };
	}, []);
	return getAllowedAlignments(wanted, useLayout(), theme);
}
