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
/** A mark that isn't drawn. Digits have no direction of their own. */
const RIGHT_TO_LEFT = '\u200F';

/** Between a marker and its text. */
const GAP = 8;
/** In font sizes. */
const DIGIT_WIDTH = 0.62;
const POINT_WIDTH = 0.28;
const LINE_HEIGHT = 1.5;

const styles = StyleSheet.create({
	column: { alignItems: 'flex-end', paddingEnd: GAP },
	// In the letters and on the line of the text, which the host's own view draws.
	number: { fontFamily: SERIF, fontVariant: ['lining-nums', 'tabular-nums'] },
});

const toPixels = (size: string | number | undefined): number | undefined =>
	parseFloat(getPxFromCssUnit(size) ?? '') || undefined;

/** By how deep an item stands; those that stand deeper have the last. */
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
	// Texts grow with the reader's setting by themselves.
	const scale = PixelRatio.getFontScale();
	return {
		fontSize,
		lineHeight:
			fontSize * Math.max(1, Number(style.lineHeight || theme?.lineHeight) || LINE_HEIGHT),
		drawnFontSize: fontSize * scale,
		bulletSize: Math.floor((fontSize * BULLET_SIZE * scale) / defaultSize),
	};
}

/** How the list of an item counts; nothing where it has bullets. */
function getCounting(select: Registry['select'], clientId: string) {
	const { getBlockAttributes, getBlockCount, getBlockRootClientId } = select(store);
	const list = getBlockRootClientId(clientId) ?? '';
	const { ordered, start, reversed } = (getBlockAttributes(list) ?? {}) as Partial<ListAttributes>;
	return ordered ? { count: getBlockCount(list), start, reversed } : undefined;
}

/** The room before an item's text: the same for all of a list, as wide as its longest number needs. */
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
	// A container that colours its texts has a ground of its own, such as a picture.
	if (container?.color && !backgroundColor) {
		return color || container.color;
	}
	const theme = baseColors?.color;
	const ground = backgroundColor ?? theme?.background;
	// A text that can't be seen gets a ground of its own, but its marker stands beside that.
	return color
		? getVisibleColor(color, ground, scheme)
		: getReadableColor(theme?.text || COLOR[scheme], ground);
}

interface ListItemMarkerProps {
	clientId: string;
	style?: ItemStyle;
	width: number;
}

/** The bullet or the number of an item. */
export function ListItemMarker({ clientId, style = {}, width }: ListItemMarkerProps): ReactNode {
	// Each item asks for what it shows alone: those after a new one keep their bullets.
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
	const { fontSize, lineHeight, drawnFontSize, bulletSize: size } = getSizes(style);
	const bullet = BULLETS[Math.min(level, BULLETS.length - 1)]!;
	return (
		<View style={[styles.column, { minWidth: width }]}>
			{number === undefined ? (
				<View
					style={[{ width: size, height: size, marginTop: drawnFontSize / 2 }, bullet(size, color)]}
				/>
			) : (
				<Text style={[styles.number, { color, fontSize, lineHeight }]}>
					{I18nManager.isRTL && RIGHT_TO_LEFT}
					{number}.
				</Text>
			)}
		</View>
	);
}
