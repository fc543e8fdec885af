import type { BlockStyle } from '@veltrane/blocks';
import { _x } from '@veltrane/i18n';

const PREFIX = 'is-style-';

const toTokens = (className: string): string[] => className.split(/\s+/).filter(Boolean);

/**
 * Returns the styles that the user can choose from. If the type has no default style, one that changes
 * nothing comes first.
 */
export function getRenderedStyles(styles: readonly BlockStyle[] = []): readonly BlockStyle[] {
	return styles.length === 0 || getDefaultStyle(styles)
		? styles
		: [{ name: 'default', label: _x('Default', 'block style'), isDefault: true }, ...styles];
}

const getDefaultStyle = (styles: readonly BlockStyle[]): BlockStyle | undefined =>
	styles.find(({ isDefault }) => isDefault);

/** Returns the style that the block's classes contain, or else the default style. */
export function getActiveStyle(
	styles: readonly BlockStyle[],
	className: string,
): BlockStyle | undefined {
	for (const token of toTokens(className)) {
		const style =
			token.startsWith(PREFIX) && styles.find(({ name }) => name === token.slice(PREFIX.length));
		if (style) {
			return style;
		}
	}
	return getDefaultStyle(styles);
}

/** Replaces the class of the active style by that of another one. All other classes stay. */
export function replaceActiveStyle(
	className: string,
	activeStyle: BlockStyle | undefined,
	newStyle: BlockStyle,
): string {
	const tokens = new Set(toTokens(className));
	tokens.delete(PREFIX + activeStyle?.name);
	return [...tokens.add(PREFIX + newStyle.name)].join(' ');
}
