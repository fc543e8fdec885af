import { getTypographyFontSizeValue } from './fluid-typography';
import type { Preset, SettingsTree } from './types';

export interface PresetKind {
	/** The path of this kind's preset lists in the settings. */
	path: readonly string[];
	valueKey: string;
	/** Returns a preset's CSS, for kinds whose CSS isn't the value itself. */
	valueFunc?(preset: Preset, settings: SettingsTree | undefined): unknown;
	/** The kind's name in references such as `var:preset|color|red` and in CSS variables. */
	cssVarInfix: string;
	classes: readonly { classSuffix: string; propertyName: string }[];
}

const classesFor = (...names: string[]) =>
	names.map((name) => ({ classSuffix: name, propertyName: name }));

/** All kinds of presets that a theme can define. */
export const PRESET_METADATA: readonly PresetKind[] = [
	{
		path: ['color', 'palette'],
		valueKey: 'color',
		cssVarInfix: 'color',
		classes: classesFor('color', 'background-color', 'border-color'),
	},
	{
		path: ['color', 'gradients'],
		valueKey: 'gradient',
		cssVarInfix: 'gradient',
		classes: [{ classSuffix: 'gradient-background', propertyName: 'background' }],
	},
	{
		path: ['color', 'duotone'],
		valueKey: 'colors',
		valueFunc: ({ slug }) => `url( '#vt-duotone-${slug}' )`,
		cssVarInfix: 'duotone',
		classes: [],
	},
	{ path: ['shadow', 'presets'], valueKey: 'shadow', cssVarInfix: 'shadow', classes: [] },
	{
		path: ['typography', 'fontSizes'],
		valueKey: 'size',
		valueFunc: (preset, settings) => getTypographyFontSizeValue(preset as object, settings),
		cssVarInfix: 'font-size',
		classes: classesFor('font-size'),
	},
	{
		path: ['typography', 'fontFamilies'],
		valueKey: 'fontFamily',
		cssVarInfix: 'font-family',
		classes: classesFor('font-family'),
	},
	{ path: ['spacing', 'spacingSizes'], valueKey: 'size', cssVarInfix: 'spacing', classes: [] },
];

export const getPresetKind = (infix: string | undefined): PresetKind | undefined =>
	PRESET_METADATA.find(({ cssVarInfix }) => cssVarInfix === infix);

const HEADINGS = ['heading', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6'];

const of = (elements: string[], path: string) => elements.map((name) => `elements.${name}.${path}`);

const PATHS_BY_KIND = {
	color: [
		'color.background',
		'color.text',
		...of(['link', 'link.:hover', 'button', 'caption'], 'color.text'),
		...of(HEADINGS, 'color'),
		...of(['button', ...HEADINGS], 'color.background'),
	],
	'font-family': [
		'typography.fontFamily',
		...of(['link', 'button', ...HEADINGS], 'typography.fontFamily'),
	],
	'font-size': ['typography.fontSize', ...of(['link', 'button'], 'typography.fontSize')],
	gradient: ['color.gradient', 'elements.heading.gradient', ...of(HEADINGS, 'color.gradient')],
	duotone: ['filter.duotone'],
	shadow: ['shadow'],
};

/** By the path of a value in a style: the kind of preset that the value may refer to. */
export const STYLE_PATH_TO_CSS_VAR_INFIX: Readonly<Record<string, string>> = Object.fromEntries(
	Object.entries(PATHS_BY_KIND).flatMap(([kind, paths]) => paths.map((path) => [path, kind])),
);

/** By the path of a value in a style: the block attribute that holds the preset's slug instead. @public */
export const STYLE_PATH_TO_PRESET_BLOCK_ATTRIBUTE = {
	'color.background': 'backgroundColor',
	'color.text': 'textColor',
	'color.gradient': 'gradient',
	'typography.fontSize': 'fontSize',
	'typography.fontFamily': 'fontFamily',
} as const;
