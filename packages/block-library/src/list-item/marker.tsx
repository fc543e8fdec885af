import type { BaseStyles } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { getPxFromCssUnit } from '@veltrane/components';
import { SERIF } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import {
	I18nManager,
	PixelRatio,
	Platform,
	StyleSheet,
	Text,
	type TextStyle,
	View,
	type ViewStyle,
} from 'react-native';
import { listItemNumber } from './list-item-number';

const COLOR = { light: '#000', dark: '#fff' };
const FONT_SIZE = 16;
const BULLET_SIZE = 6;
/** A mark that isn't drawn. Digits have no direction of their own. */
const RIGHT_TO_LEFT = '\u200F';

const styles = StyleSheet.create({
	number: { marginEnd: 3 },
	bullet: { marginEnd: 8 },
});

/** Puts a number in line with its text, which the host's own view draws. */
const getNumberStyle = (fontSize: number, hasOwnSize: boolean): TextStyle =>
	Platform.OS === 'ios'
		? { fontSize, marginTop: (hasOwnSize ? 3 : 2) * PixelRatio.getFontScale() }
		: { fontSize, fontFamily: SERIF, lineHeight: fontSize * 1.5 };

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

interface ListItemMarkerProps {
	clientId: string;
	style?: {
		baseColors?: Pick<BaseStyles, 'color' | 'typography'>;
		color?: string;
		fontSize?: string | number;
	};
}

/** The bullet or the number of an item. */
export function ListItemMarker({ clientId, style = {} }: ListItemMarkerProps): ReactNode {
	// Each item asks for what it shows alone: those after a new one keep their bullets.
	const { level = 0, number } = useSelect(
		(select) => {
			const selectors = select(store);
			const list = selectors.getBlockRootClientId(clientId) ?? '';
			const { ordered, start, reversed } = selectors.getBlockAttributes(list) ?? {};
			return ordered
				? {
						number: listItemNumber({
							index: selectors.getBlockIndex(clientId),
							count: selectors.getBlockCount(list),
							start: start as number | undefined,
							reversed: reversed as boolean | undefined,
						}),
					}
				: { level: selectors.getBlockParentsByBlockName(clientId, 'core/list-item').length };
		},
		[clientId],
	);
	const schemeColor = COLOR[usePreferredColorScheme()];
	const { baseColors } = style;
	const color = style.color || baseColors?.color?.text || schemeColor;
	const defaultSize = toPixels(baseColors?.typography?.fontSize) ?? FONT_SIZE;
	const fontSize = toPixels(style.fontSize) ?? defaultSize;
	if (number !== undefined) {
		const numberStyle = getNumberStyle(fontSize, Boolean(style.fontSize));
		return (
			<Text style={[styles.number, numberStyle, { color }]}>
				{I18nManager.isRTL && RIGHT_TO_LEFT}
				{number}.
			</Text>
		);
	}
	// Texts grow with the reader's setting by themselves.
	const scale = PixelRatio.getFontScale();
	const size = Math.floor((fontSize * BULLET_SIZE * scale) / defaultSize);
	const bullet = BULLETS[Math.min(level, BULLETS.length - 1)]!;
	return (
		<View
			style={[
				styles.bullet,
				{ width: size, height: size, marginTop: (fontSize * scale) / 2 },
				bullet(size, color),
			]}
		/>
	);
}
