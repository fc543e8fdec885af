import { setImmutably } from '../../store/object-path';
import { parseColor } from '../../styles/config/parse-color';
import { getValueFromVariable } from '../../styles/config/references';
import type { SettingsTree, StyleTree } from '../../styles/config/types';

/** What a block paints with a colour of its own. */
export type ColorPart = 'text' | 'background' | 'gradient';

/** The colour of a part, whether the style refers to it or holds it; nothing for what is no colour. */
export function getShownColor(
	style: StyleTree | undefined,
	part: ColorPart,
	settings: SettingsTree,
): string | undefined {
	const value = getValueFromVariable({ settings }, '', style?.color?.[part]);
	if (typeof value !== 'string') return undefined;
	return (part === 'gradient' ? value.includes('gradient(') : parseColor(value))
		? value
		: undefined;
}

export type StoredColors = Partial<Record<ColorPart, unknown>>;

/** The style with these colours in place of its own. */
export const withColors = (style: StyleTree | undefined, colors: StoredColors): StyleTree =>
	setImmutably(style, 'color', { ...style?.color, ...colors });

/** How colours that somebody chose, or took away, are stored: as references where an offered preset has them. */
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
