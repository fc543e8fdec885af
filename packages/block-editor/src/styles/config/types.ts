import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import type { BlockGap } from '../layout/gap';
import type { Layout } from '../layout/types';
import type { SpacingSize } from '../supports/presets/spacing';
import type { FluidOptions, FluidSize } from './fluid-typography';

type Group<Known = unknown> = Readonly<Known> & { readonly [name: string]: unknown };

/** Lists of presets, by who defined them: the theme, the user or the editor. */
export interface ByOrigin<Preset> {
	readonly theme?: readonly Preset[];
	readonly custom?: readonly Preset[];
	readonly default?: readonly Preset[];
}

/**
 * A value that the theme offers under a slug, such as a colour. The field of the value depends on the
 * preset's kind.
 */
export type Preset = Group<{ slug: string; name?: string }>;

export interface PresetShadow {
	name?: string;
	slug: string;
	shadow: string;
}

/** What the theme offers and allows, for all blocks or for one block type. */
export type SettingsTree = Group<{
	color?: Group<{
		palette?: ByOrigin<PresetColor>;
		/** An empty list where the block supports no gradients. */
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

/** The styles of the site, of a block or of an element. */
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

/** Gives the address of a file to which the theme's configuration refers by the file's path in the theme. */
export interface ThemeFileLink {
	name: string;
	href?: string;
	/** The path of the value in the configuration that holds the file's name. */
	target?: string;
}

/** The theme's settings and styles, the user's changes to them, or both merged. */
export interface GlobalStylesConfig {
	readonly settings?: SettingsTree;
	readonly styles?: StyleTree;
	readonly _links?: Group<{ 'vt:theme-file'?: readonly ThemeFileLink[] }>;
}
