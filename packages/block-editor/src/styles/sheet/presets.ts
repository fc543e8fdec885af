// Writes a theme's presets and custom values as CSS.
import { getValueFromObjectPath } from '../../store/object-path';
import { PRESET_METADATA, type PresetKind, getPresetKind } from '../config/preset-kinds';
import type { GlobalStylesConfig, Preset, SettingsTree } from '../config/types';
import { toClass } from '../supports/presets/class-names';
import type { BlockSelectorTable } from './block-selectors';
import { toRule } from './declarations';
import { getDuotoneFilter } from './duotone';
import { getNodesWithSettings } from './nodes';
import { appendToSelector } from './selectors';

/** The presets of one kind. The user's come last, as the last rule wins in CSS. */
const listOf = (
	presets: SettingsTree,
	{ path }: PresetKind,
	origins = ['default', 'theme', 'custom'],
) =>
	origins.flatMap((origin) => getValueFromObjectPath(presets, [...path, origin], []) as Preset[]);

const propertyOf = (kind: PresetKind, { slug }: Preset) =>
	`--vt--preset--${kind.cssVarInfix}--${toClass(slug)}`;

const listPresetProperties = (presets: SettingsTree, settings: SettingsTree | undefined) =>
	PRESET_METADATA.flatMap((kind) =>
		listOf(presets, kind).map((preset) => {
			const value = kind.valueFunc ? kind.valueFunc(preset, settings) : preset[kind.valueKey];
			return `${propertyOf(kind, preset)}: ${String(value)}`;
		}),
	);

const listCustomProperties = (values: object, prefix: string): string[] =>
	Object.entries(values).flatMap(([key, value]) => {
		const name = `${prefix}--${toClass(key.replace('/', '-'))}`;
		return value instanceof Object ? listCustomProperties(value, name) : `${name}: ${value}`;
	});

/** Writes the CSS variables for all presets and custom values. */
export const toCustomProperties = (config: GlobalStylesConfig, table: BlockSelectorTable): string =>
	getNodesWithSettings(config, table)
		.map(({ presets, custom, selector }) =>
			toRule(selector, [
				...listPresetProperties(presets, config.settings),
				...listCustomProperties(custom ?? {}, '--vt--custom'),
			]),
		)
		.join('');

/** Writes the rules for the classes with which saved blocks refer to presets, such as `has-red-color`. */
export const buildPresetClassRules = (selector: string, presets: SettingsTree): string =>
	PRESET_METADATA.flatMap((kind) =>
		listOf(presets, kind).flatMap((preset) =>
			kind.classes.map(({ classSuffix, propertyName }) =>
				toRule(appendToSelector(selector, `.has-${toClass(preset.slug)}-${classSuffix}`), [
					`${propertyName}: var(${propertyOf(kind, preset)}) !important`,
				]),
			),
		),
	).join('');

/** Returns the SVG filters of the duotone presets, as one text for each settings node. */
export const toSvgFilters = (config: GlobalStylesConfig, table: BlockSelectorTable): string[] =>
	getNodesWithSettings(config, table).map(({ presets }) =>
		listOf(presets, getPresetKind('duotone')!, ['default', 'theme'])
			.map(({ slug, colors }) => getDuotoneFilter(`vt-duotone-${slug}`, colors as string[]))
			.join(''),
	);
