import { getValueFromObjectPath } from '../../store/object-path';
import { toClass } from '../supports/presets/class-names';
import { type PresetKind, STYLE_PATH_TO_CSS_VAR_INFIX, getPresetKind } from './preset-kinds';
import type { ByOrigin, GlobalStylesConfig, Preset, SettingsTree } from './types';

type BlockName = string | undefined;

/** Whether a value stands for what is found at a path of the configuration. */
export const isPathReference = (value: unknown): value is { ref: string } =>
	typeof (value as { ref?: unknown } | null | undefined)?.ref === 'string';

/** A block's own settings, then those of all. */
const treesFor = (settings: SettingsTree | undefined, blockName: BlockName) => [
	settings?.blocks?.[blockName ?? ''],
	settings,
];

/** The presets of all origins, those first that win over others of their slug. */
export const joinOrigins = <Entry>(
	lists: ByOrigin<Entry> | undefined,
	hasDefaults = true,
): readonly Entry[] =>
	[lists?.custom, lists?.theme, hasDefaults ? lists?.default : []].flatMap((list) => list ?? []);

const presetsOf = (settings: SettingsTree | undefined, blockName: BlockName, kind: PresetKind) =>
	treesFor(settings, blockName).flatMap((tree) =>
		joinOrigins(getValueFromObjectPath(tree, kind.path) as ByOrigin<Preset> | undefined),
	);

/** The entry that a reference names: as it is written, or in kebab case as CSS has it. */
export const findBySlug = <Entry extends { slug: string }>(
	entries: readonly Entry[],
	slug: string | undefined,
): Entry | undefined =>
	entries.find((entry) => entry.slug === slug) ??
	entries.find((entry) => toClass(entry.slug) === slug);

/** The custom value that a reference names, each step as it is written or in kebab case. */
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

/** What a reference stands for, through any others on the way. Anything else, and what leads nowhere, as it is. */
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

/** The reference to the preset that has this value and may stand at the path; without one, the value. */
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
	// Under a slug that another preset has taken over, the value would turn into that one's.
	return preset && findBySlug(presets, preset.slug) === preset
		? `var:preset|${kind.cssVarInfix}|${preset.slug}`
		: value;
}
