import { ALIGNMENT_BREAKPOINTS, alignmentHelpers } from '@veltrane/components';
import { useContext, useMemo } from 'react';
import { StyleSheet, type ViewStyle, useWindowDimensions } from 'react-native';
import { IsInPage } from '../../edit-context/is-in-page';

const { isContainerRelated, isFullWidth, isWideWidth, isWider } = alignmentHelpers;

const styles = StyleSheet.create({
	wrapper: { width: '100%', maxWidth: 580, alignSelf: 'center' },
	reversed: { flexDirection: 'column-reverse', width: '100%', maxWidth: 580 },
	stretched: { flex: 1 },
	inPage: { maxWidth: '100%' },
});

const WIDE = { regular: 1054, medium: 770, landscape: 662 };
const CONTAINER_PADDING = 16;

interface BlockPlacement {
	align?: string;
	blockName?: string | null;
	blockWidth?: number;
	contentResizeMode?: 'stretch';
	hasParents?: boolean;
	marginHorizontal?: number;
	parentBlockAlignment?: string;
	parentBlockName?: string | null;
	parentWidth?: number;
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

function getAlignmentStyle(
	{ align, blockName, hasParents, parentBlockName }: BlockPlacement,
	window: WindowShape,
): ViewStyle {
	if (isWideWidth(align)) {
		return { maxWidth: getWideMaxWidth(window) };
	}
	if (isFullWidth(align)) {
		return { maxWidth: '100%' };
	}
	const isContainerInside =
		!align &&
		hasParents &&
		!isContainerRelated(parentBlockName ?? '') &&
		isContainerRelated(blockName ?? '');
	return isContainerInside ? { paddingHorizontal: CONTAINER_PADDING } : {};
}

function getBlockMargin(
	{
		align,
		blockName,
		blockWidth = 0,
		hasParents,
		marginHorizontal = 0,
		parentBlockAlignment,
	}: BlockPlacement,
	windowWidth: number,
): number {
	if (isFullWidth(align)) {
		return hasParents ? marginHorizontal : 0;
	}
	const isNarrowInFullWidth =
		!isWideWidth(align) &&
		isFullWidth(parentBlockAlignment) &&
		!isWider(blockWidth, 'medium') &&
		!isContainerRelated(blockName ?? '') &&
		!isWider(windowWidth, 'mobile');
	return isNarrowInFullWidth ? marginHorizontal * 2 : marginHorizontal;
}

/**
 * Returns the width of a block and its distance from the edge. Both depend on the block's alignment and on
 * that of its parent.
 */
export function useEditorWrapperStyles(
	placement: BlockPlacement = {},
): readonly [[ViewStyle, ViewStyle], number] {
	const { width, height } = useWindowDimensions();
	const { align, blockName, contentResizeMode, hasParents, parentBlockName, reversed } = placement;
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
		const place = { align, blockName, hasParents, parentBlockName };
		return [base, isInPage ? styles.inPage : getAlignmentStyle(place, { width, isLandscape })];
	}, [
		align,
		blockName,
		hasParents,
		parentBlockName,
		isInPage,
		isLandscape,
		width,
		contentResizeMode,
		reversed,
	]);
	return [wrapperStyles, getBlockMargin(placement, width)];
}
