// How a panel reads a style, whose values may refer to presets, and how it writes one.
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { getValueFromVariable } from '../../styles/config/references';
import type { SettingsTree, StyleTree } from '../../styles/config/types';

type Settings = SettingsTree | undefined;

/** What a reference stands for; any other value as it is. */
export const resolve = <Value = string>(settings: Settings, value: unknown) =>
	getValueFromVariable({ settings }, '', value) as Value | undefined;

/** The value at a dotted path, or what it refers to. */
export const readValue = <Value = string>(
	settings: Settings,
	style: StyleTree | undefined,
	path: string,
) => resolve<Value>(settings, getValueFromObjectPath(style, path));

/** A copy of the style with each value at its dotted path. */
export const withValues = (
	style: StyleTree | undefined,
	values: Readonly<Record<string, unknown>>,
): StyleTree =>
	Object.entries(values).reduce<StyleTree>(
		(result, [path, value]) => setImmutably(result, path.split('.'), value),
		style ?? {},
	);

/** A copy of the style with nothing at the dotted paths. */
export const withoutValues = (style: StyleTree | undefined, ...paths: string[]): StyleTree =>
	withValues(style, Object.fromEntries(paths.map((path) => [path, undefined])));

/**
 * The reference to the first of the presets that has the value; without one, the value. A preset whose
 * slug another has taken over doesn't count: its reference would turn into that one's value.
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
