import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import {
	type PresetTable,
	parseJSON,
	parseStylesVariables,
	toPixels,
} from './parse-styles-variables';
import type { BaseStyles, ByOrigin, ThemeColors, ThemeFeatures } from './types';

/** The part of the editor's settings that comes from the host's theme. */
export interface ThemeSettings {
	__experimentalGlobalStylesBaseStyles: BaseStyles | null | undefined;
	__experimentalFeatures: Readonly<Record<string, unknown>>;
}

/** Tells of a text from the host that counts as absent, without showing what is in it. */
function checkReadable(name: string, text: string | undefined, data: unknown): void {
	if (text && !data) {
		console.warn(`The theme's ${name} are left out: they can't be read.`);
	}
}

function parseFeatures(text: string | undefined): ThemeFeatures {
	const features = text ? (parseJSON(text) as ThemeFeatures | undefined) : undefined;
	checkReadable('features', text, features);
	return features ?? {};
}

function getPresets({ color, typography }: ThemeFeatures): PresetTable {
	const { theme = [], custom = [], default: defaults = [] } = color?.palette ?? {};
	const { theme: themeSizes = [], custom: customSizes = [] } = typography?.fontSizes ?? {};
	return {
		color: { values: [...theme, ...custom, ...defaults], slug: 'color' },
		'font-size': {
			// The user's own sizes take the places of the theme's.
			values: [...customSizes, ...themeSizes.slice(customSizes.length)],
			slug: 'size',
		},
	};
}

function getFontSizes(sizes: ByOrigin<PresetFontSize> | undefined) {
	if (!sizes) {
		return undefined;
	}
	const { theme, custom, default: defaults } = sizes;
	const lists = theme || custom ? { theme, custom } : { default: defaults };
	const withPixels = (list: readonly PresetFontSize[]) =>
		list.map((entry) => ({ ...entry, sizePx: toPixels(entry.size) ?? null }));
	return Object.fromEntries(
		Object.entries(lists).flatMap(([origin, list]) => (list ? [[origin, withPixels(list)]] : [])),
	);
}

/** The editor's settings from a theme's styles and features, both as JSON texts. */
export function getGlobalStyles(rawStyles?: string, rawFeatures?: string): ThemeSettings {
	const features = parseFeatures(rawFeatures);
	const presets = getPresets(features);
	const resolve = (part: unknown, customValues?: unknown): unknown =>
		part === undefined
			? undefined
			: parseStylesVariables(JSON.stringify(part), presets, customValues);
	const color = features.color ?? {};
	const resolvedColor = resolve(features.color) as ThemeColors | undefined;
	const customValues = resolve(features.custom);
	const styles = parseStylesVariables(rawStyles, presets, customValues) as BaseStyles | undefined;
	checkReadable('styles', rawStyles, styles);
	return {
		__experimentalFeatures: {
			color: {
				palette: resolvedColor?.palette,
				gradients: resolve(color.gradients),
				text: color.text ?? true,
				background: color.background ?? true,
				defaultPalette: color.defaultPalette ?? true,
				defaultGradients: color.defaultGradients ?? true,
			},
			typography: {
				fontSizes: getFontSizes(features.typography?.fontSizes),
				customLineHeight: features.custom?.['line-height'],
			},
			spacing: features.spacing,
		},
		__experimentalGlobalStylesBaseStyles: styles,
	};
}

/** The editor's settings when the host has no theme styles: its own colours, or the default ones. */
export function getColorsAndGradients(
	defaultEditorColors: readonly PresetColor[] = [],
	defaultEditorGradients: readonly PresetGradient[] = [],
	rawFeatures?: string,
): ThemeSettings {
	const color: ThemeColors = parseFeatures(rawFeatures).color ?? {
		text: true,
		background: true,
		palette: { default: defaultEditorColors },
		gradients: { default: defaultEditorGradients },
	};
	return {
		__experimentalGlobalStylesBaseStyles: null,
		__experimentalFeatures: {
			color: {
				...color,
				defaultPalette: defaultEditorColors.length > 0,
				defaultGradients: defaultEditorGradients.length > 0,
			},
		},
	};
}
