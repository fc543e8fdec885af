import { parseColor } from '@veltrane/components/plain';
import type { MarquetSize, MarquetStyle } from '@veltrane/host/marquet';
import { type StyleProp, StyleSheet } from 'react-native';
import type { MergedStyle } from '../../styles/global-styles';
import { getPageColors } from '../../styles/global-styles/merged-styles';
import { toPixels } from '../../styles/global-styles/parse-styles-variables';
import {
	INK,
	PAPER,
	getBacking,
	getHintColor,
	getReadableColor,
	getSchemeOn,
} from '../../styles/global-styles/readable-colors';
import { toLineHeightFactor } from '../../styles/line-height';
import type { NativeRichTextProps } from './types';

const FONT_SIZE = 16;

const schemeColors = {
	light: { link: '#016087', selection: '#000' },
	dark: { link: '#5198d9', selection: '#fff' },
};

/**
 * The props that decide how a text looks: those of the caller, the block around the text, the theme and the
 * colour scheme.
 */
interface AppearanceProps extends Partial<Omit<NativeRichTextProps, 'colorScheme'>> {
	colorScheme: 'light' | 'dark';
	isIOS: boolean;
}

const flattenStyle = (style: AppearanceProps['style']): MergedStyle =>
	(StyleSheet.flatten(style as StyleProp<MarquetStyle>) ?? {}) as MergedStyle;

const isBlockBased = ({ baseGlobalStyles }: AppearanceProps): boolean =>
	Object.keys(baseGlobalStyles ?? {}).length > 0;

type Typography = { fontSize?: string | number; lineHeight?: string | number };

/**
 * Returns a text's font size or line height from the first source that sets it: the text's style, the theme's
 * style for the element, the prop, or the theme's style for all paragraphs.
 */
function getTypography(props: AppearanceProps, name: keyof Typography) {
	const { baseGlobalStyles, tagName = '' } = props;
	const elements = baseGlobalStyles?.elements as
		| Readonly<Record<string, { typography?: Typography } | undefined>>
		| undefined;
	return (
		flattenStyle(props.style)[name] ||
		elements?.[tagName]?.typography?.[name] ||
		props[name] ||
		(tagName === 'p' ? baseGlobalStyles?.typography?.[name] : undefined)
	);
}

const isPreOnAndroid = ({ tagName, isIOS }: AppearanceProps) => tagName === 'pre' && !isIOS;

function getFontSize(props: AppearanceProps): number | undefined {
	const size = getTypography(props, 'fontSize') || FONT_SIZE;
	return isPreOnAndroid(props) ? undefined : parseFloat(toPixels(size) ?? `${FONT_SIZE}`);
}

function getLineHeight(props: AppearanceProps): number | undefined {
	if (!isBlockBased(props) || isPreOnAndroid(props)) {
		return undefined;
	}
	const lineHeight = toLineHeightFactor(getTypography(props, 'lineHeight'), getFontSize(props));
	return lineHeight === undefined ? undefined : Math.max(1, lineHeight);
}

/**
 * Returns the text colour (`ink`) and the colour behind the text (`ground`). If the user has chosen only one
 * of them, the other is made to contrast with it.
 */
function getInkAndGround(props: AppearanceProps) {
	const { color, backgroundColor, padding } = flattenStyle(props.style);
	const { parentBlockStyles: container, colorScheme } = props;
	const theme = getPageColors(props.baseGlobalStyles);
	const page = theme?.background || PAPER[colorScheme];
	// A block without a text colour of its own passes the theme's text colour here, which doesn't count as
	// chosen.
	const isChosen = Boolean(color) && color !== theme?.text;
	const wanted = color || container?.color || theme?.text;
	// A background colour without padding is drawn by a view around the text, not by the text itself.
	if (backgroundColor) {
		const ink = wanted || INK[colorScheme];
		const readable = isChosen ? ink : getReadableColor(ink, backgroundColor);
		return {
			ink: readable,
			ground: backgroundColor,
			backgroundColor: padding ? backgroundColor : undefined,
		};
	}
	// A container that sets the colour of its texts has its own background, such as a picture, whose colour
	// isn't known here.
	if (container) {
		return { ink: wanted };
	}
	const ink = wanted || getReadableColor(INK[colorScheme], theme?.background);
	const backing = wanted && getBacking(ink, page);
	return { ink, ground: backing || theme?.background, backgroundColor: backing };
}

function getColors(props: AppearanceProps) {
	const { ink = INK[props.colorScheme], ground, backgroundColor } = getInkAndGround(props);
	const { color, placeholderColor, linkColor } = flattenStyle(props.style);
	// Blocks pass their text colour as the placeholder colour too. Such a placeholder gets the same readable
	// colour as the text. Only a theme sets a different colour.
	const hinted = placeholderColor === color ? ink : (placeholderColor ?? ink);
	const theme = getPageColors(props.baseGlobalStyles);
	const usual = schemeColors[getSchemeOn(ground) ?? props.colorScheme];
	const page = props.parentBlockStyles ? undefined : theme?.background || PAPER[props.colorScheme];
	const caret = props.selectionColor || usual.selection;
	// The colour behind a cover's texts isn't known here, but it fits the colour scheme.
	const behind = ground || PAPER[props.colorScheme];
	const themeLink = parseColor(linkColor) && linkColor;
	// The theme chose the colour of its links for its page, not for a dark block or cover there. Without a background in
	// the theme, the page is white for readers, also if a dark phone shows it black.
	const themePage = !props.parentBlockStyles && (theme?.background || PAPER.light);
	const link =
		(behind === themePage && themeLink) || getReadableColor(themeLink || usual.link, behind);
	const isCaretLost =
		isBlockBased(props) &&
		!parseColor(caret)?.isReadable(getSchemeOn(ground) ? ground : theme?.background);
	return {
		color: ink,
		backgroundColor: backgroundColor || 'transparent',
		placeholderTextColor: props.placeholderTextColor || getHintColor(hinted, ground || page),
		selectionColor: (isCaretLost && theme?.text) || caret,
		// Phones read only six digits, and Android crashes on "#fff".
		linkTextColor: parseColor(link)!.alpha(1).toHex(),
	};
}

/**
 * Returns all props that define the look of the native view, for content of the given size, and the style of
 * the `frame` around the view.
 */
export function getAppearance(props: AppearanceProps, { width, height }: MarquetSize) {
	const { isIOS, minWidth, maxWidth, containerWidth } = props;
	const style = flattenStyle(props.style);
	const { backgroundColor, ...colors } = getColors(props);
	const isFramed = Boolean(style.padding && style.backgroundColor);
	return {
		...colors,
		fontFamily: props.fontFamily || 'serif',
		fontSize: getFontSize(props),
		lineHeight: getLineHeight(props),
		blockUseDefaultFont: isIOS
			? isBlockBased(props) && /pre|h[1-6]$/i.test(props.tagName ?? '')
			: undefined,
		style: {
			...(style as MarquetStyle),
			backgroundColor,
			...(isFramed && { padding: undefined }),
			...(minWidth && maxWidth
				? // Until the view has reported its size, it gets all the room: in a narrow one, it would break
					// the words.
					{ width: height && maxWidth - width >= 10 ? width : maxWidth }
				: { maxWidth }),
			minHeight: height,
		},
		frame: {
			...(isFramed && { padding: style.padding, backgroundColor }),
			width: containerWidth || undefined,
		},
	};
}
