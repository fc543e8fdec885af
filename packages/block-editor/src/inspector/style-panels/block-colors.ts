import { parseColor } from '@veltrane/components/plain';
import { setImmutably } from '../../store/object-path';
import { getValueFromVariable } from '../../styles/config/references';
import type { SettingsTree, StyleTree } from '../../styles/config/types';

/** The parts of a block that can have a colour of their own. */
export type ColorPart = 'text' | 'background' | 'gradient';

/** Matches a colour that only browsers can mix, such as `color-mix(…)`, and no reference that leads nowhere. */
const MIXED = /^(?!var\()[\w-]+\(/;

/**
 * Returns the colour or gradient of a part, with references resolved. Returns undefined if the value is no
 * colour. A colour that a phone can't draw is returned too: the block has it all the same, and the user can
 * remove it.
 */
export function getShownColor(
	style: StyleTree | undefined,
	part: ColorPart,
	settings: SettingsTree,
): string | undefined {
	const value = getValueFromVariable({ settings }, '', style?.color?.[part]);
	if (typeof value !== 'string') return undefined;
	const isColor =
		part === 'gradient' ? value.includes('gradient(') : parseColor(value) || MIXED.test(value);
	return isColor ? value : undefined;
}

export type StoredColors = Partial<Record<ColorPart, unknown>>;

/** Returns the style with these colours in place of its own. */
export const withColors = (style: StyleTree | undefined, colors: StoredColors): StyleTree =>
	setImmutably(style, 'color', { ...style?.color, ...colors });

/**
 * Converts chosen or removed colours to the form in which styles store them: a preset that is offered is
 * stored as a reference.
 */
export const toStoredColors = (
	chosen: Partial<Record<ColorPart, string | undefined>>,
	offered: readonly { slug: string }[],
	settings: SettingsTree,
): StoredColors =>
	Object.fromEntries(
		Object.entries(chosen).map(([part, value]) => {
			const reference = offered
				.map(({ slug }) => `var:preset|${part === 'gradient' ? part : 'color'}|${slug}`)
				.find((candidate) => getValueFromVariable({ settings }, '', candidate) === value);
			return [part, reference ?? value];
		}),
	);
