import type { BlockAttributeValues } from '@veltrane/blocks';
import type { PresetColor, PresetGradient } from '../../store/settings';
import { getValueFromObjectPath, setImmutably } from '../../store/object-path';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';

/** What a block paints with a colour of its own. */
export type ColorPart = 'text' | 'background' | 'gradient';

/** The attributes that hold the names of colours. */
const NAMES = { text: 'textColor', background: 'backgroundColor', gradient: 'gradient' } as const;

/** The theme's colours and gradients, those first that win over others of the same value. */
export interface ColorPresets {
	colors: readonly PresetColor[];
	gradients: readonly PresetGradient[];
}

const presetsOf = (part: ColorPart, { colors, gradients }: ColorPresets) =>
	part === 'gradient'
		? gradients.map(({ slug, gradient }) => ({ slug, value: gradient }))
		: colors.map(({ slug, color }) => ({ slug, value: color }));

/** The colour of a part, whether the block holds its name, a reference to it or the colour itself. */
export function getBlockColor(
	attributes: BlockAttributeValues,
	part: ColorPart,
	presets: ColorPresets,
): string | undefined {
	const custom = getValueFromObjectPath(attributes.style, ['color', part]) as string | undefined;
	const reference = `var:preset|${part === 'gradient' ? part : 'color'}|`;
	const slug =
		attributes[NAMES[part]] ?? (custom?.startsWith(reference) && custom.slice(reference.length));
	return slug ? presetsOf(part, presets).find((preset) => preset.slug === slug)?.value : custom;
}

/** The attributes for colours that somebody chose, or took away: by their names where the theme has any. */
export function setBlockColors(
	{ style }: BlockAttributeValues,
	chosen: Partial<Record<ColorPart, string | undefined>>,
	presets: ColorPresets,
): BlockAttributeValues {
	const attributes: BlockAttributeValues = { style };
	for (const [part, value] of Object.entries(chosen) as [ColorPart, string | undefined][]) {
		const slug = value && presetsOf(part, presets).find((preset) => preset.value === value)?.slug;
		attributes[NAMES[part]] = slug || undefined;
		attributes.style = setImmutably(attributes.style, ['color', part], slug ? undefined : value);
	}
	attributes.style = cleanEmptyObject(attributes.style);
	return attributes;
}
