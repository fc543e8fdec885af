// Functions with which a panel reads and changes a style, whose values may refer to presets.
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { getValueFromVariable } from '../../styles/config/references';
import type { SettingsTree, StyleTree } from '../../styles/config/types';

type Settings = SettingsTree | undefined;

/** Returns the value of the preset that a reference refers to. Returns any other value unchanged. */
export const resolve = <Value = string>(settings: Settings, value: unknown) =>
	getValueFromVariable({ settings }, '', value) as Value | undefined;

/** Returns the value at a dotted path of the style, with a reference to a preset resolved. */
export const readValue = <Value = string>(
	settings: Settings,
	style: StyleTree | undefined,
	path: string,
) => resolve<Value>(settings, getValueFromObjectPath(style, path));

/** Returns a copy of the style in which each value is set at its dotted path. */
export const withValues = (
	style: StyleTree | undefined,
	values: Readonly<Record<string, unknown>>,
): StyleTree =>
	Object.entries(values).reduce<StyleTree>(
		(result, [path, value]) => setImmutably(result, path.split('.'), value),
		style ?? {},
	);

/** Returns a copy of the style without the values at the dotted paths. */
export const withoutValues = (style: StyleTree | undefined, ...paths: string[]): StyleTree =>
	withValues(style, Object.fromEntries(paths.map((path) => [path, undefined])));

/**
 * Returns a reference to the first preset with this value, or the value itself if no preset has it. A preset
 * is skipped if another one overrides its slug, as the reference would resolve to the other preset's value.
 */
export const toReference = <Value>(
	settings: Settings,
	kind: string,
	presets: readonly { slug: string }[],
	value: Value,
): Value | string =>
	presets
		.map(({ slug }) => `var:preset|${kind}|${slug}`)
		.find((reference) => resolve<Value>(settings, reference) === value) ?? value;
