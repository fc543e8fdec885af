import { ALIGNMENT_BREAKPOINTS, alignmentHelpers } from '@veltrane/components';
import { useContext, useMemo } from 'react';
import { StyleSheet, type ViewStyle, useWindowDimensions } from 'react-native';
import { IsInPage } from '../../edit-context/is-in-page';

const { isContainerRelated, isFullWidth, isWideWidth } = alignmentHelpers;

const styles = StyleSheet.create({
	wrapper: { width: '100%', maxWidth: 580, alignSelf: 'center' },
	reversed: { flexDirection: 'column-reverse', width: '100%', maxWidth: 580 },
	stretched: { flex: 1 },
	inPage: { maxWidth: '100%' },
});

const WIDE = { regular: 1054, medium: 770, landscape: 662 };

/** The blocks that can have full width, and show nothing but text. */
const TEXTS = new Set<string | null | undefined>(['core/file', 'core/heading']);

interface BlockPlacement {
	align?: string;
	blockName?: string | null;
	contentResizeMode?: 'stretch';
	hasBackground?: boolean;
	hasParents?: boolean;
	marginHorizontal?: number;
	reversed?: boolean;
}

/**
 * The properties of the window that the width of blocks depends on. Its exact height isn't among them, as the
 * keyboard changes that.
 */
interface WindowShape {
	width: number;
	isLandscape: boolean;
}

function getWideMaxWidth({ width, isLandscape }: WindowShape): number {
	const { wide, large, medium, small } = ALIGNMENT_BREAKPOINTS;
	if (isLandscape && width < large) {
		return WIDE.landscape;
	}
	if (width <= small) {
		return width;
	}
	return width >= medium && width < wide ? WIDE.medium : WIDE.regular;
}

function getAlignmentStyle(align: string | undefined, window: WindowShape): ViewStyle {
	if (isWideWidth(align)) {
		return { maxWidth: getWideMaxWidth(window) };
	}
	return isFullWidth(align) ? { maxWidth: '100%' } : {};
}

/** Returns the width of a block and its distance from the edge, which depend on the block's alignment. */
export function useEditorWrapperStyles(
	placement: BlockPlacement = {},
): readonly [[ViewStyle, ViewStyle], number] {
	const { width, height } = useWindowDimensions();
	const {
		align,
		blockName,
		contentResizeMode,
		hasParents,
		marginHorizontal = 0,
		reversed,
	} = placement;
	const isLandscape = width >= height;
	// In a browser, the theme's layout sets the width of blocks instead.
	const isInPage = useContext(IsInPage);
	const wrapperStyles = useMemo((): [ViewStyle, ViewStyle] => {
		const base =
			contentResizeMode === 'stretch'
				? styles.stretched
				: reversed
					? styles.reversed
					: styles.wrapper;
		return [base, isInPage ? styles.inPage : getAlignmentStyle(align, { width, isLandscape })];
	}, [align, isInPage, isLandscape, width, contentResizeMode, reversed]);
	// Without a background, only texts would be at the edge of the screen, where none may be.
	const hasOnlyText = TEXTS.has(blockName) || isContainerRelated(blockName ?? '');
	const isVisible = isInPage || placement.hasBackground || !hasOnlyText;
	const reachesEdge = isFullWidth(align) && !hasParents && isVisible;
	return [wrapperStyles, reachesEdge ? 0 : marginHorizontal];
}
