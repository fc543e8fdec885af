import { getPxFromCssUnit } from '@veltrane/components';
import type { MarquetStyle } from '@veltrane/host/marquet';
import { colord, extend } from 'colord';
import a11yPlugin from 'colord/plugins/a11y';
import { Dimensions, type StyleProp, StyleSheet } from 'react-native';
import type { BaseStyles, MergedStyle } from '../../styles/global-styles';

extend([a11yPlugin]);

const FONT_SIZE = 16;
/** An alpha of some six tenths, behind a colour of six digits. */
const PLACEHOLDER_ALPHA = 'A1';

export const schemeStyles = {
	light: {
		fontFamily: 'serif',
		color: '#1a1a1a',
		linkColor: '#016087',
		placeholderColor: '#a7aaad',
		selectionColor: '#000',
	},
	dark: {
		fontFamily: 'serif',
		color: '#fff',
		linkColor: '#5198d9',
		placeholderColor: '#646970',
		selectionColor: '#fff',
	},
};

/** What decides how a field looks: its caller's wishes, the block around, the theme and the scheme. */
export interface AppearanceProps {
	tagName?: string;
	style?: StyleProp<MarquetStyle> | MergedStyle;
	placeholderTextColor?: string;
	selectionColor?: string;
	fontFamily?: string;
	fontSize?: string | number;
	lineHeight?: string | number;
	minWidth?: number;
	maxWidth?: number;
	parentBlockStyles?: { color?: string };
	baseGlobalStyles?: BaseStyles | null;
	colorScheme: 'light' | 'dark';
	isIOS: boolean;
}

type FieldStyle = MergedStyle & { placeholderColor?: string };

export const flattenStyle = (style: AppearanceProps['style']): FieldStyle =>
	(StyleSheet.flatten(style as StyleProp<MarquetStyle>) ?? {}) as FieldStyle;

const isBlockBased = ({ baseGlobalStyles }: AppearanceProps): boolean =>
	Object.keys(baseGlobalStyles ?? {}).length > 0;

type ThemeTypography = { fontSize?: string | number; lineHeight?: string | number };

function getTagTypography({ baseGlobalStyles, tagName }: AppearanceProps): ThemeTypography {
	const elements = baseGlobalStyles?.elements as
		| Readonly<Record<string, { typography?: ThemeTypography } | undefined>>
		| undefined;
	return elements?.[tagName ?? '']?.typography ?? {};
}

const isPreOnAndroid = ({ tagName, isIOS }: AppearanceProps) => tagName === 'pre' && !isIOS;

/** A font size of any CSS unit in pixels; undefined without one. */
export function parseFontSize(size: string | number | undefined): number | undefined {
	if (!size) {
		return undefined;
	}
	const { width, height } = Dimensions.get('window');
	return parseFloat(
		getPxFromCssUnit(size, { width, height, fontSize: FONT_SIZE }) || `${FONT_SIZE}`,
	);
}

export function getFontSize(props: AppearanceProps): number | undefined {
	if (isPreOnAndroid(props)) {
		return undefined;
	}
	const tagSize = getTagTypography(props).fontSize;
	const themeSize =
		props.tagName === 'p' ? props.baseGlobalStyles?.typography?.fontSize : undefined;
	return parseFontSize(
		flattenStyle(props.style).fontSize ||
			(!tagSize && props.fontSize) ||
			tagSize ||
			themeSize ||
			FONT_SIZE,
	);
}

export function getLineHeight(props: AppearanceProps): number | undefined {
	if (!isBlockBased(props) || isPreOnAndroid(props)) {
		return undefined;
	}
	const tagHeight = getTagTypography(props).lineHeight;
	const themeHeight =
		props.tagName === 'p' ? props.baseGlobalStyles?.typography?.lineHeight : undefined;
	const lineHeight = parseFloat(
		String(
			flattenStyle(props.style).lineHeight ||
				(!tagHeight && props.lineHeight) ||
				tagHeight ||
				themeHeight,
		),
	);
	return Number.isNaN(lineHeight) ? undefined : Math.max(1, lineHeight);
}

export function getPlaceholderColor(props: AppearanceProps): string {
	const { placeholderColor } = flattenStyle(props.style);
	const themeColor = props.baseGlobalStyles?.color?.text;
	if (placeholderColor) {
		return `${placeholderColor}${PLACEHOLDER_ALPHA}`;
	}
	return (
		props.placeholderTextColor ||
		(themeColor
			? `${themeColor}${PLACEHOLDER_ALPHA}`
			: schemeStyles[props.colorScheme].placeholderColor)
	);
}

export const getTextColor = (props: AppearanceProps): string =>
	flattenStyle(props.style).color ||
	props.parentBlockStyles?.color ||
	props.baseGlobalStyles?.color?.text ||
	schemeStyles[props.colorScheme].color;

/** The colour of the caret and its handles, which must be seen on the theme's background. */
export function getSelectionColor(props: AppearanceProps): string {
	const color = props.selectionColor || schemeStyles[props.colorScheme].selectionColor;
	const theme = props.baseGlobalStyles?.color;
	return isBlockBased(props) && theme?.text && !colord(color).isReadable(theme.background)
		? theme.text
		: color;
}

export function getLinkColor(props: AppearanceProps): string {
	const { linkColor } = flattenStyle(props.style);
	return linkColor && colord(linkColor).isValid()
		? colord(linkColor).toHex()
		: schemeStyles[props.colorScheme].linkColor;
}

export const usesDefaultFont = (props: AppearanceProps): boolean | undefined =>
	props.isIOS ? isBlockBased(props) && /pre|h[1-6]$/i.test(props.tagName ?? '') : undefined;

/** The size and background of the native view. */
export function getViewStyle(
	{ isIOS, style, minWidth, maxWidth }: AppearanceProps,
	{ width = 0, height }: { width?: number; height: number },
): StyleProp<MarquetStyle> {
	const contentWidth = maxWidth && width && maxWidth - width < 10 ? maxWidth : width;
	return [
		{ backgroundColor: 'transparent' },
		style as StyleProp<MarquetStyle>,
		isIOS && minWidth && maxWidth ? { width: contentWidth } : { maxWidth },
		{ minHeight: height },
	];
}
