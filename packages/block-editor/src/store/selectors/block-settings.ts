import { __EXPERIMENTAL_PATHS_WITH_OVERRIDE, hasBlockSupport } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { applyFilters, hasFilter } from '@veltrane/hooks';
import { withSoundPresets } from '../../styles/config/sound-presets';
import { getValueFromObjectPath } from '../object-path';
import type { BlockEditorSettings } from '../settings';
import type { State } from '../state';
import { ancestorsOf, getBlockAttributes, getBlockName } from './tree';

const WHOLE_SECTIONS = new Set(['color', 'border', 'dimensions', 'typography', 'spacing']);

/** Older names of settings that callers may still ask for. */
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

/** Flat settings that answer when no settings tree does. */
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

/** The block and its ancestors that carry settings for everything inside them, nearest first. */
function getOwnSettings(state: State, clientId: string | null): unknown[] {
	if (!clientId) {
		return [];
	}
	return [clientId, ...ancestorsOf(state, clientId)]
		.filter((id) => hasBlockSupport(getBlockName(state, id) ?? '', '__experimentalSettings', false))
		.map((id) => getBlockAttributes(state, id)?.settings);
}

/** A tree of settings, with what it says of one kind of block. */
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

/** What the trees, and then the flat settings, say of a path; absent where nothing sets it. */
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
		// Sites that have none of their own may say so with an empty list.
		const isEmpty = Array.isArray(custom) && custom.length === 0;
		return (isEmpty ? undefined : custom) ?? theme ?? usual ?? custom;
	}
	return FLAT_SETTINGS[path]?.(settings) ?? (path === 'typography.dropCap' ? true : undefined);
}

const DECIDING = 'blockEditor.useSetting.before';

/** What blocks were answered under these settings, by their kind and what they asked for. */
const answersUnder = withWeakMapCache(
	(_settings: BlockEditorSettings) => new Map<string, readonly unknown[]>(),
);

/** What each of the settings is for a block, or outside any block; absent where nothing sets it. */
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
	// Every block asks for dozens when it is drawn, and all of a kind get the same.
	const answers = answersUnder(settings);
	const key = [blockName, ...paths].join();
	const known = answers.get(key) ?? answer();
	answers.set(key, known);
	return known;
}
