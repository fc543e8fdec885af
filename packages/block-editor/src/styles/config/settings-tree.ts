import { withWeakMapCache } from '@veltrane/data';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import type { SettingsTree } from './types';

/** The dotted paths of the names in each group. */
export const pathsOf = (groups: Readonly<Record<string, string>>): string[] =>
	Object.entries(groups).flatMap(([group, names]) =>
		names.split(/\s+/).map((name) => `${group}.${name}`),
	);

/** The tree that has each of the values at its path. */
export const toSettingsTree = (paths: readonly string[], values: readonly unknown[]) =>
	paths.reduce<SettingsTree>(
		(tree, path, index) =>
			values[index] === undefined ? tree : setImmutably(tree, path.split('.'), values[index]),
		{},
	);

/** The same for lists of values that many blocks share. */
export const treesOf = (paths: readonly string[]) =>
	withWeakMapCache((values: readonly unknown[]) => toSettingsTree(paths, values));

/** Settings that are switched off unless a style is supported, by that style. */
const needing = (group: string, names: string[]) =>
	names.map((name): Rule => [[name], group, { [name]: false }]);

/** Without any of the styles, the group of settings gets these. */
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

/** The settings with all switched off that a block or an element doesn't support. */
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
