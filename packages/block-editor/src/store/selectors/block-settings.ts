import { __EXPERIMENTAL_PATHS_WITH_OVERRIDE, hasBlockSupport } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { applyFilters, hasFilter } from '@veltrane/hooks';
import { withSoundPresets } from '../../styles/config/sound-presets';
import { getValueFromObjectPath } from '../object-path';
import type { BlockEditorSettings } from '../settings';
import type { State } from '../state';
import { ancestorsOf, getBlockAttributes, getBlockName } from './tree';

const WHOLE_SECTIONS = new Set(['color', 'border', 'dimensions', 'typography', 'spacing']);

/** By a setting's deprecated path, which callers may still use: its current path. */
const CURRENT_PATHS: Readonly<Record<string, string>> = {
	'border.customColor': 'border.color',
	'border.customStyle': 'border.style',
	'border.customWidth': 'border.width',
	'typography.customFontStyle': 'typography.fontStyle',
	'typography.customFontWeight': 'typography.fontWeight',
	'typography.customLetterSpacing': 'typography.letterSpacing',
	'typography.customTextDecorations': 'typography.textDecoration',
	'typography.customTextTransforms': 'typography.textTransform',
	'border.customRadius': 'border.radius',
	'spacing.customMargin': 'spacing.margin',
	'spacing.customPadding': 'spacing.padding',
	'typography.customLineHeight': 'typography.lineHeight',
};

const opposite = (value: unknown) => (value === undefined ? undefined : !value);

/** By path: the older flat setting that applies if no settings tree sets the value. */
const FLAT_SETTINGS: Readonly<Record<string, (settings: BlockEditorSettings) => unknown>> = {
	'color.palette': (settings) => settings.colors,
	'color.gradients': (settings) => settings.gradients,
	'color.custom': (settings) => opposite(settings.disableCustomColors),
	'color.customGradient': (settings) => opposite(settings.disableCustomGradients),
	'typography.fontSizes': (settings) => settings.fontSizes,
	'typography.customFontSize': (settings) => opposite(settings.disableCustomFontSizes),
	'typography.lineHeight': (settings) => settings.enableCustomLineHeight,
	'spacing.units': ({ enableCustomUnits }) =>
		enableCustomUnits === true ? ['px', 'em', 'rem', 'vh', 'vw', '%'] : enableCustomUnits,
	'spacing.padding': (settings) => settings.enableCustomSpacing,
};

/**
 * Returns the `settings` attributes of the block and its ancestors, nearest first. They apply to all blocks
 * inside.
 */
function getOwnSettings(state: State, clientId: string | null): unknown[] {
	if (!clientId) {
		return [];
	}
	return [clientId, ...ancestorsOf(state, clientId)]
		.filter((id) => hasBlockSupport(getBlockName(state, id) ?? '', '__experimentalSettings', false))
		.map((id) => getBlockAttributes(state, id)?.settings);
}

/** A settings tree (`ofAll`), and its part for one block type (`ofKind`). */
interface Source {
	ofKind: unknown;
	ofAll: unknown;
}

const toSource =
	(blockName: string | null) =>
	(tree: unknown): Source => ({
		ofKind: blockName ? getValueFromObjectPath(tree, ['blocks', blockName]) : undefined,
		ofAll: tree,
	});

/**
 * Returns a setting from the first tree that sets it, else from the flat settings. Returns undefined if
 * nothing does.
 */
function readSetting(
	sources: readonly Source[],
	settings: BlockEditorSettings,
	askedPath: string,
): unknown {
	const path = CURRENT_PATHS[askedPath] ?? askedPath;
	const keys = path.split('.');
	for (const { ofKind, ofAll } of sources) {
		const value = getValueFromObjectPath(ofKind, keys) ?? getValueFromObjectPath(ofAll, keys);
		if (value === undefined) {
			continue;
		}
		if (!__EXPERIMENTAL_PATHS_WITH_OVERRIDE[path]) {
			return value;
		}
		const { custom, theme, default: usual } = value as Record<string, unknown>;
		// A site without custom presets may have an empty list of them.
		const isEmpty = Array.isArray(custom) && custom.length === 0;
		return (isEmpty ? undefined : custom) ?? theme ?? usual ?? custom;
	}
	return FLAT_SETTINGS[path]?.(settings) ?? (path === 'typography.dropCap' ? true : undefined);
}

const DECIDING = 'blockEditor.useSetting.before';

/** Caches the results for each settings object, by block type and paths. */
const answersUnder = withWeakMapCache(
	(_settings: BlockEditorSettings) => new Map<string, readonly unknown[]>(),
);

/**
 * Returns the values of settings for a block, or outside of any block. A setting that nothing sets is
 * undefined.
 */
export function getBlockSettings(
	state: State,
	clientId: string | null,
	...paths: readonly string[]
): readonly unknown[] {
	const { settings } = state;
	const blockName = getBlockName(state, clientId);
	const own = getOwnSettings(state, clientId);
	const isDecided = hasFilter(DECIDING);
	const answer = () => {
		const trees = [...own, settings.__experimentalFeatures].map(withSoundPresets);
		const sources = trees.map(toSource(blockName));
		return paths.map((path) => {
			if (WHOLE_SECTIONS.has(path)) return undefined;
			const decided = isDecided
				? applyFilters(DECIDING, undefined, path, clientId, blockName)
				: undefined;
			return decided === undefined ? readSetting(sources, settings, path) : decided;
		});
	};
	if (own.length > 0 || isDecided) return answer();
	// Cached because every block reads dozens of settings when it renders, and blocks of one type get the
	// same values.
	const answers = answersUnder(settings);
	const key = [blockName, ...paths].join();
	const known = answers.get(key) ?? answer();
	answers.set(key, known);
	return known;
}
