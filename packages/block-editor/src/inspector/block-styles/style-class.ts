import type { BlockStyle } from '@veltrane/blocks';
import { _x } from '@veltrane/i18n';

const PREFIX = 'is-style-';

const toTokens = (className: string): string[] => className.split(/\s+/).filter(Boolean);

/** The styles to choose from: one that changes nothing comes first where the type names none. */
export function getRenderedStyles(styles: readonly BlockStyle[] = []): readonly BlockStyle[] {
	return styles.length === 0 || getDefaultStyle(styles)
		? styles
		: [{ name: 'default', label: _x('Default', 'block style'), isDefault: true }, ...styles];
}

const getDefaultStyle = (styles: readonly BlockStyle[]): BlockStyle | undefined =>
	styles.find(({ isDefault }) => isDefault);

/** The style that a block's classes name, or else the default one. */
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

/** The classes with another style in them; all that aren't the former style's stay. */
export function replaceActiveStyle(
	className: string,
	activeStyle: BlockStyle | undefined,
	newStyle: BlockStyle,
): string {
	const tokens = new Set(toTokens(className));
	tokens.delete(PREFIX + activeStyle?.name);
	return [...tokens.add(PREFIX + newStyle.name)].join(' ');
}
