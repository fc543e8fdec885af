import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { getCSSVarFromStyleValue } from '@veltrane/style-rules';
import { loadsFile } from '@veltrane/url';
import { toNativeColor } from '../config/parse-color';
import { border } from '../supports/features/border';
import { color } from '../supports/features/color';
import { shouldSkipSerialization } from '../supports/skip-serialization';
import { getEditorStyles, style } from '../supports/features/style';
import { fontSize } from '../supports/features/typography';

/** Styles with their values, as native views take them. */
export type Look = Readonly<Record<string, unknown>>;

/** Something of the theme that posts name. */
export interface Preset {
	slug: string;
	value: string | number;
}

export type Presets = Readonly<Record<'color' | 'font-size', readonly Preset[]>>;

/** The attributes that name presets, and which support of the block's type each belongs to. */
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
 * The look that its attributes give a block. The presets are asked for only when something names one;
 * what the theme doesn't know, or no native view can read as a colour, is left out, so that the look of the
 * container shows.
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
		const named = presets.find((preset) => preset.slug === slug);
		if (named) look[property] = named.value;
	}
	return look;
}

/** The value of what paints, if it is a colour or a gradient; any other as it is. */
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
