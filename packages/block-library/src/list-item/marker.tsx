import {
	type BaseStyles,
	ChildrenStyles,
	getReadableColor,
	getVisibleColor,
} from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { getPxFromCssUnit } from '@veltrane/components';
import { SERIF } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import type { Registry } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext } from 'react';
import { I18nManager, PixelRatio, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { ListAttributes } from '../list';
import { listItemNumber } from './list-item-number';

const COLOR = { light: '#000', dark: '#fff' };
const FONT_SIZE = 16;
const BULLET_SIZE = 6;
/** An invisible character that makes a text run from right to left. Digits have no direction of their own. */
const RIGHT_TO_LEFT = '\u200F';

/** The space between a marker and its text. */
const GAP = 8;
/** The widths of a digit and of the full stop after it, relative to the font size. */
const DIGIT_WIDTH = 0.62;
const POINT_WIDTH = 0.28;
/** The height of the font's line, relative to the font size. */
const FONT_LINE = 1.2;

const styles = StyleSheet.create({
	column: { alignItems: 'flex-end', paddingEnd: GAP },
	// Set in the same font and on the same line as the item's text, which the native view draws.
	number: { fontFamily: SERIF, fontVariant: ['lining-nums', 'tabular-nums'] },
});

const toPixels = (size: string | number | undefined): number | undefined =>
	parseFloat(getPxFromCssUnit(size) ?? '') || undefined;

/** The bullet of each level. Items on deeper levels have the last bullet of the list. */
const BULLETS: readonly ((size: number, color: string) => ViewStyle)[] = [
	function circle(size, color) {
		return { borderRadius: size / 2, backgroundColor: color };
	},
	function circleOutline(size, color) {
		return { borderRadius: size / 2, borderWidth: 1, borderColor: color };
	},
	function square(_size, color) {
		return { backgroundColor: color };
	},
];

interface ItemStyle {
	baseColors?: Pick<BaseStyles, 'color' | 'typography'>;
	color?: string;
	backgroundColor?: string;
	fontSize?: string | number;
	lineHeight?: string | number;
}

function getSizes({ baseColors, ...style }: ItemStyle) {
	const theme = baseColors?.typography;
	const defaultSize = toPixels(theme?.fontSize) ?? FONT_SIZE;
	const fontSize = toPixels(style.fontSize) ?? defaultSize;
	// The native view scales texts by the user's font size by itself. Bullets and widths have to be scaled
	// here.
	const scale = PixelRatio.getFontScale();
	const lines = Math.max(1, Number(style.lineHeight || theme?.lineHeight) || 1);
	return {
		fontSize,
		lineHeight: lines > 1 ? fontSize * FONT_LINE * lines : undefined,
		drawnFontSize: fontSize * scale,
		bulletTop: (fontSize * scale * (1 + FONT_LINE * (lines - 1))) / 2,
		bulletSize: Math.floor((fontSize * BULLET_SIZE * scale) / defaultSize),
	};
}

/** Returns the numbering of the list that an item belongs to, or undefined if the list has bullets. */
function getCounting(select: Registry['select'], clientId: string) {
	const { getBlockAttributes, getBlockCount, getBlockRootClientId } = select(store);
	const list = getBlockRootClientId(clientId) ?? '';
	const { ordered, start, reversed } = (getBlockAttributes(list) ?? {}) as Partial<ListAttributes>;
	return ordered ? { count: getBlockCount(list), start, reversed } : undefined;
}

/**
 * Returns the width of the markers of a list. It is the same for all items, and leaves room for the longest
 * number.
 */
export function useMarkerWidth(clientId: string, style: ItemStyle = {}): number {
	const digits = useSelect(
		(select) => {
			const counting = getCounting(select, clientId);
			const lengthAt = (index: number) => String(listItemNumber({ ...counting!, index })).length;
			return counting && Math.max(lengthAt(0), lengthAt(counting.count - 1));
		},
		[clientId],
	);
	const { bulletSize, drawnFontSize } = getSizes(style);
	return (
		GAP + (digits ? Math.ceil((digits * DIGIT_WIDTH + POINT_WIDTH) * drawnFontSize) : bulletSize)
	);
}

function useMarkerColor({ baseColors, backgroundColor, color }: ItemStyle): string {
	const scheme = usePreferredColorScheme();
	const container = useContext(ChildrenStyles);
	// If a container sets the text colour, it also has a background of its own, such as a picture. So the
	// colour isn't adapted to the theme's background.
	if (container?.color && !backgroundColor) {
		return color || container.color;
	}
	const theme = baseColors?.color;
	const ground = backgroundColor ?? theme?.background;
	// If a text's colour is hard to see, the text gets a background of its own. The marker is outside that
	// background, so the marker's colour is changed instead.
	return color
		? getVisibleColor(color, ground, scheme)
		: getReadableColor(theme?.text || COLOR[scheme], ground);
}

interface ListItemMarkerProps {
	clientId: string;
	style?: ItemStyle;
	width: number;
}

/** The bullet or the number of a list item. */
export function ListItemMarker({ clientId, style = {}, width }: ListItemMarkerProps): ReactNode {
	// Each marker selects only its own bullet or number. So the bullets aren't rendered when an item is added
	// before them.
	const { level = 0, number } = useSelect(
		(select) => {
			const { getBlockIndex, getBlockParentsByBlockName } = select(store);
			const counting = getCounting(select, clientId);
			return counting
				? { number: listItemNumber({ ...counting, index: getBlockIndex(clientId) }) }
				: { level: getBlockParentsByBlockName(clientId, 'core/list-item').length };
		},
		[clientId],
	);
	const color = useMarkerColor(style);
	const { fontSize, lineHeight, bulletTop, bulletSize: size } = getSizes(style);
	const bullet = BULLETS[Math.min(level, BULLETS.length - 1)]!;
	return (
		<View style={[styles.column, { minWidth: width }]}>
			{number === undefined ? (
				<View style={[{ width: size, height: size, marginTop: bulletTop }, bullet(size, color)]} />
			) : (
				<Text style={[styles.number, { color, fontSize, lineHeight }]}>
					{I18nManager.isRTL && RIGHT_TO_LEFT}
					{number}.
				</Text>
			)}
		</View>
	);
}
