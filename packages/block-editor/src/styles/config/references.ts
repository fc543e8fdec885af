import { getValueFromObjectPath } from '../../store/object-path';
import { toClass } from '../supports/presets/class-names';
import { type PresetKind, STYLE_PATH_TO_CSS_VAR_INFIX, getPresetKind } from './preset-kinds';
import type { ByOrigin, GlobalStylesConfig, Preset, SettingsTree } from './types';

type BlockName = string | undefined;

/** Whether a value is a `ref` to another path of the configuration. */
export const isPathReference = (value: unknown): value is { ref: string } =>
	typeof (value as { ref?: unknown } | null | undefined)?.ref === 'string';

/** The settings to search: first the block type's own, then those of all blocks. */
const treesFor = (settings: SettingsTree | undefined, blockName: BlockName) => [
	settings?.blocks?.[blockName ?? ''],
	settings,
];

/** Joins the presets of all origins. Where two have the same slug, the one that applies comes first. */
export const joinOrigins = <Entry>(
	lists: ByOrigin<Entry> | undefined,
	hasDefaults = true,
): readonly Entry[] =>
	[lists?.custom, lists?.theme, hasDefaults ? lists?.default : []].flatMap((list) => list ?? []);

const presetsOf = (settings: SettingsTree | undefined, blockName: BlockName, kind: PresetKind) =>
	treesFor(settings, blockName).flatMap((tree) =>
		joinOrigins(getValueFromObjectPath(tree, kind.path) as ByOrigin<Preset> | undefined),
	);

/**
 * Finds the entry with this slug. A reference may spell the slug as it is stored, or in kebab case as in CSS.
 */
export const findBySlug = <Entry extends { slug: string }>(
	entries: readonly Entry[],
	slug: string | undefined,
): Entry | undefined =>
	entries.find((entry) => entry.slug === slug) ??
	entries.find((entry) => toClass(entry.slug) === slug);

/**
 * Finds a custom value of the theme by its path, whose steps may be spelt as they are stored or in kebab
 * case.
 */
export function findCustomValue(values: unknown, path: readonly string[]): unknown {
	let value = values;
	for (const step of path) {
		if (typeof value !== 'object' || !value) return undefined;
		const entries = Object.entries(value).map(([slug, member]) => ({ slug, member }));
		value = findBySlug(entries, step)?.member;
	}
	return value;
}

function splitReference(text: string): string[] {
	if (text.startsWith('var:')) return text.slice('var:'.length).split('|');
	return /^var\(--vt--(.*)\)$/.exec(text)?.[1]?.split('--') ?? [];
}

function lookUp(settings: SettingsTree | undefined, blockName: BlockName, text: string): unknown {
	const [type, ...path] = splitReference(text);
	if (type === 'custom') {
		return treesFor(settings, blockName)
			.map((tree) => findCustomValue(tree?.custom, path))
			.find(Boolean);
	}
	const kind = type === 'preset' ? getPresetKind(path[0]) : undefined;
	return kind && findBySlug(presetsOf(settings, blockName, kind), path[1])?.[kind.valueKey];
}

/**
 * Follows a reference, and any references that it leads to, to the final value. Returns other values, and
 * references that lead nowhere, unchanged.
 */
export function getValueFromVariable(
	config: GlobalStylesConfig,
	blockName: BlockName,
	variable: unknown,
): unknown {
	let value = isPathReference(variable) ? getValueFromObjectPath(config, variable.ref) : variable;
	const seen = new Set<string>();
	while (typeof value === 'string' && !seen.has(value)) {
		seen.add(value);
		value = lookUp(config.settings, blockName, value) ?? value;
	}
	return value;
}

/**
 * Returns a reference to the preset that has this value, if the style path accepts such presets; else the
 * value itself.
 */
export function getPresetVariableFromValue(
	settings: SettingsTree | undefined,
	blockName: BlockName,
	stylePath: string | undefined,
	value: unknown,
): unknown {
	const kind = getPresetKind(STYLE_PATH_TO_CSS_VAR_INFIX[stylePath ?? '']);
	if (!value || !kind) return value;
	const presets = presetsOf(settings, blockName, kind);
	const preset = presets.find((entry) => entry[kind.valueKey] === value);
	// Where two presets share a slug, a reference leads to the first of them, so the second can't be referred
	// to.
	return preset && findBySlug(presets, preset.slug) === preset
		? `var:preset|${kind.cssVarInfix}|${preset.slug}`
		: value;
}
