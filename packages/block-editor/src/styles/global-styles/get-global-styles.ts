import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import { joinOrigins } from '../config/references';
import { withSoundPresets } from '../config/sound-presets';
import type { ByOrigin } from '../config/types';
import {
	type PresetTable,
	parseJSON,
	parseStylesVariables,
	resolveReferences,
	toPixels,
} from './parse-styles-variables';
import { rewriteColors } from './phone-colors';
import type { BaseStyles, ThemeColors, ThemeFeatures } from './types';

/** The editor settings that are derived from the theme data that the host passes. */
export interface ThemeSettings {
	__experimentalGlobalStylesBaseStyles: BaseStyles | null | undefined;
	__experimentalFeatures: Readonly<Record<string, unknown>>;
}

/**
 * Warns of theme data from the host that can't be parsed and is therefore ignored. The data itself isn't
 * logged.
 */
function checkReadable(name: string, text: string | undefined, data: unknown): void {
	if (text && !data) {
		console.warn(`The theme's ${name} are left out: they can't be read.`);
	}
}

function parseFeatures(text: string | undefined): ThemeFeatures {
	const features = text ? (parseJSON(text) as ThemeFeatures | undefined) : undefined;
	checkReadable('features', text, features);
	return withSoundPresets(features ?? {});
}

function getPresets({ color, typography }: ThemeFeatures): PresetTable {
	const palette = color?.palette;
	return {
		color: {
			values: [palette?.theme, palette?.custom, palette?.default].flatMap((list) => list ?? []),
			slug: 'color',
		},
		'font-size': { values: joinOrigins(typography?.fontSizes), slug: 'size' },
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

/** Derives editor settings from the theme's styles and features, which the host passes as JSON texts. */
export function getGlobalStyles(rawStyles?: string, rawFeatures?: string): ThemeSettings {
	const features = parseFeatures(rawFeatures);
	const presets = getPresets(features);
	const { custom = {} } = features;
	const resolve = (part: unknown) => resolveReferences(part, presets, custom);
	const color = features.color ?? {};
	const styles = parseStylesVariables(rawStyles, presets, custom) as BaseStyles | undefined;
	checkReadable('styles', rawStyles, styles);
	for (const part of [styles, styles?.styles, ...Object.values(styles?.blocks ?? {})]) {
		if (part?.color) rewriteColors(part);
	}
	return {
		__experimentalFeatures: {
			color: {
				palette: resolve(color.palette),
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

/**
 * Derives editor settings where the host passes no theme styles: from the host's colours, or the default
 * ones.
 */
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
