import { useColors } from '@veltrane/components/style';
import { SchemeAround, usePreferredColorScheme } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useContext } from 'react';
import { ChildrenStyles } from '../../edit-context/children-styles';
import { store } from '../../store';
import { useGlobalStyles } from './context';
import type { MergedStyle } from './merged-styles';
import { getHintColor, getReadableColor, getSchemeOn } from './readable-colors';

/**
 * Returns the background and padding that are drawn behind a container's blocks. The blocks inherit the
 * container's other styles.
 */
export const getBackground = ({ backgroundColor, padding = 0 }: MergedStyle = {}) => ({
	// Only a background of the container's own comes with a padding. An inherited one isn't drawn, as it
	// would hide the picture of a cover in between.
	backgroundColor: padding ? backgroundColor : undefined,
	padding,
});

interface OnBackgroundProps {
	/** The merged style of the container. */
	style?: MergedStyle;
	children: ReactNode;
}

/**
 * Has the lines, icons and placeholders in a container follow the colour scheme in which they can be seen on
 * the container's background.
 */
export function OnBackground({ style, children }: OnBackgroundProps): ReactNode {
	const around = usePreferredColorScheme();
	const scheme = getSchemeOn(style?.backgroundColor) ?? around;
	return <SchemeAround value={scheme}>{children}</SchemeAround>;
}

/** Returns the colour of a label or a placeholder that has no background of its own in the post. */
export function useLabelColor(): string {
	const theme = useSelect(
		(select) => select(store).getSettings().__experimentalGlobalStylesBaseStyles,
		[],
	);
	// A container that sets the colour of its texts, such as a cover, hides the page.
	const isPageHidden = useContext(ChildrenStyles) !== undefined;
	const page = isPageHidden ? undefined : theme?.color?.background;
	const { backgroundColor = page } = useGlobalStyles();
	const usual = useColors().secondaryText;
	const readable = getReadableColor(usual, backgroundColor);
	return readable === usual ? usual : getHintColor(readable, backgroundColor);
}
