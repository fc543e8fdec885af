import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import type { BlockGap } from '../layout/gap';
import type { Layout } from '../layout/types';
import type { SpacingSize } from '../supports/presets/spacing';
import type { FluidOptions, FluidSize } from './fluid-typography';

type Group<Known = unknown> = Readonly<Known> & { readonly [name: string]: unknown };

/** Lists of presets by who made them. */
export interface ByOrigin<Preset> {
	readonly theme?: readonly Preset[];
	readonly custom?: readonly Preset[];
	readonly default?: readonly Preset[];
}

/** Something that a theme offers by name; its kind says which field holds the value. */
export type Preset = Group<{ slug: string; name?: string }>;

export interface PresetShadow {
	name?: string;
	slug: string;
	shadow: string;
}

/** What a theme offers and allows, to all blocks or to one. */
export type SettingsTree = Group<{
	color?: Group<{
		palette?: ByOrigin<PresetColor>;
		/** An empty list for a block that takes none. */
		gradients?: ByOrigin<PresetGradient> | readonly never[];
	}>;
	typography?: Group<{
		fluid?: boolean | FluidOptions;
		fontSizes?: ByOrigin<PresetFontSize & FluidSize>;
		fontFamilies?: ByOrigin<Preset>;
	}>;
	spacing?: Group<{ spacingSizes?: ByOrigin<SpacingSize> }>;
	layout?: Group<{ contentSize?: string | false; wideSize?: string | false }>;
	shadow?: false | Group<{ presets?: ByOrigin<PresetShadow> }>;
	background?: Group;
	border?: Group;
	dimensions?: Group;
	custom?: Group;
	parentLayout?: Layout;
}> & { readonly blocks?: Readonly<Record<string, SettingsTree>> };

/** The look of the site, of a block or of an element. */
export interface StyleTree {
	readonly color?: Group;
	readonly border?: Group;
	readonly spacing?: Group<{ blockGap?: BlockGap }>;
	readonly elements?: StyleTrees;
	readonly blocks?: StyleTrees;
	readonly variations?: StyleTrees;
	readonly css?: string;
	readonly [name: string]: unknown;
}

type StyleTrees = Readonly<Record<string, StyleTree | undefined>>;

/** Where a file that the theme names by its own path can be had. */
export interface ThemeFileLink {
	name: string;
	href?: string;
	/** Where in the configuration the name stands. */
	target?: string;
}

/** A theme's settings and styles, a user's changes to them, or both merged. */
export interface GlobalStylesConfig {
	readonly settings?: SettingsTree;
	readonly styles?: StyleTree;
	readonly _links?: Group<{ 'vt:theme-file'?: readonly ThemeFileLink[] }>;
}
