import { useMergeRefs, usePreferredColorScheme } from '@veltrane/compose';
import { EMPTY_OBJECT, withWeakMapCache } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { MarquetStyle } from '@veltrane/host/marquet';
import { type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet } from 'react-native';
import { ChildrenStyles } from '../../edit-context/children-styles';
import { IsInPage } from '../../edit-context/is-in-page';
import { store } from '../../store';
import type { PresetColor } from '../../store/settings';
import { useGlobalStyles } from '../../styles/global-styles';
import { useFormatTypes } from '../formats/use-format-types';
import { RichText } from './native-rich-text';
import type { NativeRichTextOwnProps } from './types';

type Palette = Partial<Record<'theme' | 'custom' | 'default', readonly PresetColor[]>>;

/**
 * Returns all colours of a palette in one list. Returns the same list again for the same palette, so that
 * nothing is rendered anew for it.
 */
const flatten = withWeakMapCache((palette: Palette): readonly PresetColor[] =>
	[palette.theme, palette.custom, palette.default].flatMap((list) => list ?? []),
);

/**
 * An editable text with everything that it needs from the editor: the available formats, the colours and what
 * the host supports.
 */
export function NativeRichText({ ref, ...props }: NativeRichTextOwnProps): ReactNode {
	const { allowedFormats, withoutInteractiveFormatting } = props;
	const colorScheme = usePreferredColorScheme();
	const formatTypes = useFormatTypes(allowedFormats, withoutInteractiveFormatting);
	const parentBlockStyles = useContext(ChildrenStyles);
	// The colours around the block, for a caption and other texts to which the block gives none. A background
	// of the block's own, which comes with a padding, may be elsewhere than behind the text.
	const { color, backgroundColor, padding } = useGlobalStyles();
	const surroundings = padding ? undefined : { color, backgroundColor };
	// In a browser, the style sheet of the theme's palette colours the words. A colour that the view gets would
	// return with the typed text and be saved, and the words would no longer follow the theme.
	const isInPage = useContext(IsInPage);
	const fromEditor = useSelect(
		(select) => {
			const settings = select(store).getSettings();
			const { mentions, xposts } = settings.capabilities ?? {};
			const color = settings.__experimentalFeatures?.color as { palette?: Palette } | undefined;
			return {
				areMentionsSupported: mentions === true,
				areXPostsSupported: xposts === true,
				baseGlobalStyles: settings.__experimentalGlobalStylesBaseStyles,
				colorPalette: color?.palette
					? flatten(isInPage ? EMPTY_OBJECT : color.palette)
					: (settings.colors ?? []),
			};
		},
		[isInPage],
	);
	return (
		<RichText
			{...props}
			{...fromEditor}
			style={StyleSheet.flatten([surroundings, props.style as StyleProp<MarquetStyle>])}
			nativeEditorRef={useMergeRefs([ref])}
			parentBlockStyles={parentBlockStyles}
			formatTypes={formatTypes}
			colorScheme={colorScheme}
		/>
	);
}
