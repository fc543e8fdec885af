import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { toNativeColor } from '@veltrane/components/plain';
import { getCSSVarFromStyleValue } from '@veltrane/style-rules';
import { loadsFile } from '@veltrane/url';
import { border } from '../supports/features/border';
import { color } from '../supports/features/color';
import { shouldSkipSerialization } from '../supports/skip-serialization';
import { getEditorStyles, style } from '../supports/features/style';
import { fontSize } from '../supports/features/typography';

/** Style properties with their values, in the form that native views accept. */
export type Look = Readonly<Record<string, unknown>>;

/** A colour or font size of the theme that blocks refer to by its slug. */
export interface Preset {
	slug: string;
	value: string | number;
}

export type Presets = Readonly<Record<'color' | 'font-size', readonly Preset[]>>;

/** The block attributes that hold a preset's slug, each with the block support that it belongs to. */
const NAMED = [
	{ key: 'textColor', property: 'color', feature: color, support: 'color', part: 'text' },
	{
		key: 'backgroundColor',
		property: 'backgroundColor',
		feature: color,
		support: 'color',
		part: 'background',
	},
	{
		key: 'borderColor',
		property: 'borderColor',
		feature: border,
		support: '__experimentalBorder',
		part: 'color',
	},
	{
		key: 'fontSize',
		property: 'fontSize',
		feature: fontSize,
		support: 'typography',
		part: 'fontSize',
	},
] as const;

/**
 * Returns the styles that a block's attributes give it. `getPresets` is called only when an attribute names a
 * preset. A preset that the theme lacks, or a colour that native views can't read, is left out, so that the
 * container's style shows.
 */
export function getLook(
	type: BlockType,
	attributes: BlockAttributeValues,
	getPresets: () => Presets,
): Look {
	const hasStyle = attributes.style && style.hasSupport(type);
	const look = hasStyle ? getEditorStyles(type, attributes.style) : {};
	for (const [property, value] of Object.entries(look)) {
		const isNamed = typeof value === 'string' && value.startsWith('var(');
		const found = toPaint(property, isNamed ? resolve(value, getPresets()) : value);
		if (found === undefined) delete look[property];
		else look[property] = found;
	}
	for (const { key, property, feature, support, part } of NAMED) {
		const slug = attributes[key];
		if (!slug || !feature.hasSupport(type) || shouldSkipSerialization(type, support, part))
			continue;
		const presets = getPresets()[key === 'fontSize' ? 'font-size' : 'color'];
		const named = toPaint(property, presets.find((preset) => preset.slug === slug)?.value);
		if (named !== undefined) look[property] = named;
	}
	return look;
}

/**
 * Returns a colour or background that native views can draw, or nothing; values of other properties are
 * returned unchanged.
 */
function toPaint(property: string, value: unknown): unknown {
	if (property === 'background') return loadsFile(value) ? undefined : value;
	return /color$/i.test(property) ? toNativeColor(value) : value;
}

function resolve(variable: string, presets: Presets): Preset['value'] | undefined {
	for (const [kind, ofKind] of Object.entries(presets)) {
		const preset = ofKind.find(
			({ slug }) => getCSSVarFromStyleValue(`var:preset|${kind}|${slug}`) === variable,
		);
		if (preset) return preset.value;
	}
	return undefined;
}
