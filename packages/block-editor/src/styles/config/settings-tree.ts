import { withWeakMapCache } from '@veltrane/data';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import type { SettingsTree } from './types';

/** Returns the dotted path of each name, such as "color.text" for "text" in the group "color". */
export const pathsOf = (groups: Readonly<Record<string, string>>): string[] =>
	Object.entries(groups).flatMap(([group, names]) =>
		names.split(/\s+/).map((name) => `${group}.${name}`),
	);

/** Builds a settings tree that has each value at the path with the same index. */
export const toSettingsTree = (paths: readonly string[], values: readonly unknown[]) =>
	paths.reduce<SettingsTree>(
		(tree, path, index) =>
			values[index] === undefined ? tree : setImmutably(tree, path.split('.'), values[index]),
		{},
	);

/**
 * Returns a function that builds the settings tree for a list of values. For the same list, the function
 * returns the same tree, because many blocks share a list.
 */
export const treesOf = (paths: readonly string[]) =>
	withWeakMapCache((values: readonly unknown[]) => toSettingsTree(paths, values));

/** Makes a rule for each name that switches the setting off where the style of that name isn't supported. */
const needing = (group: string, names: string[]) =>
	names.map((name): Rule => [[name], group, { [name]: false }]);

/** If none of `styles` is supported, the members of `off` replace those of the settings group. */
type Rule = [styles: string[], group: string, off: object];

const RULES: readonly Rule[] = [
	[['fontSize'], 'typography', { fontSizes: {}, customFontSize: false, defaultFontSizes: false }],
	[['fontFamily'], 'typography', { fontFamilies: {} }],
	[['columnCount'], 'typography', { textColumns: false }],
	...needing('typography', ['lineHeight', 'fontStyle', 'fontWeight', 'letterSpacing']),
	...needing('typography', ['textTransform', 'textDecoration', 'writingMode']),
	[['color'], 'color', { text: false }],
	[['background', 'backgroundColor'], 'color', { background: false }],
	[['buttonColor'], 'color', { button: false }],
	[['headingColor'], 'color', { heading: false }],
	[['linkColor'], 'color', { link: false }],
	[['captionColor'], 'color', { caption: false }],
	[['background'], 'color', { gradients: [], customGradient: false }],
	[['filter'], 'color', { defaultDuotone: false, customDuotone: false }],
	...needing('layout', ['contentSize', 'wideSize']),
	...needing('spacing', ['padding', 'margin', 'blockGap']),
	...needing('dimensions', ['aspectRatio', 'minHeight']),
	[['borderRadius'], 'border', { radius: false }],
	[['borderColor'], 'border', { color: false }],
	[['borderStyle'], 'border', { style: false }],
	[['borderWidth'], 'border', { width: false }],
];

/** Returns the settings with everything switched off that a block or an element doesn't support. */
export function maskSettings(
	settings: SettingsTree,
	supportedStyles: readonly string[],
	supports: unknown,
): SettingsTree {
	const masked: Record<string, unknown> = { ...settings };
	for (const [styles, group, off] of RULES) {
		if (styles.some((style) => supportedStyles.includes(style))) continue;
		masked[group] = { ...(masked[group] as object), ...off };
	}
	for (const name of ['padding', 'margin', 'blockGap']) {
		const support = getValueFromObjectPath(supports, ['spacing', name]);
		const sides = Array.isArray(support) ? support : getValueFromObjectPath(support, 'sides');
		if (Array.isArray(sides) && sides.length > 0 && getValueFromObjectPath(masked.spacing, name)) {
			masked.spacing = setImmutably(masked.spacing as object, [name, 'sides'], sides);
		}
	}
	if (!supportedStyles.includes('shadow')) masked.shadow = false;
	return masked;
}
