// Converts between the attributes of a block, which hold a preset's slug each, and the single style object
// that style panels edit, which holds references to presets.
import type { BlockAttributeValues } from '@veltrane/blocks';
import { hasSplitBorders } from '@veltrane/components/plain';
import { getValueFromObjectPath, setImmutably } from '../../../store/object-path';
import type { StyleTree } from '../../config/types';
import { cleanEmptyObject } from '../clean-empty-object';

/** By attribute: the path of its value in a style, and the kind of its presets. */
type Named = Readonly<Record<string, readonly [group: string, key: string, kind: string]>>;

const COLORS: Named = {
	textColor: ['color', 'text', 'color'],
	backgroundColor: ['color', 'background', 'color'],
	gradient: ['color', 'gradient', 'gradient'],
};

const BORDER: Named = { borderColor: ['border', 'color', 'color'] };

const toStyle = (attributes: BlockAttributeValues, named: Named): StyleTree =>
	Object.entries(named).reduce<StyleTree>(
		(style, [name, [group, key, kind]]) =>
			attributes[name]
				? setImmutably(style, [group, key], `var:preset|${kind}|${attributes[name]}`)
				: style,
		attributes.style ?? {},
	);

/** Returns the slug from a stored reference to a preset of this kind. */
export function getPresetSlug(value: unknown, kind: string): string | undefined {
	const start = `var:preset|${kind}|`;
	return typeof value === 'string' && value.startsWith(start)
		? value.slice(start.length)
		: undefined;
}

function toAttributes(style: StyleTree | undefined, named: Named): BlockAttributeValues {
	const slugs: BlockAttributeValues = {};
	let rest = style;
	for (const [name, [group, key, kind]] of Object.entries(named)) {
		slugs[name] = getPresetSlug(getValueFromObjectPath(style, [group, key]), kind);
		if (slugs[name]) rest = setImmutably(rest, [group, key], undefined);
	}
	return { ...slugs, style: cleanEmptyObject(rest) };
}

export const colorAttributesToStyle = (attributes: BlockAttributeValues) =>
	toStyle(attributes, COLORS);

export const colorStyleToAttributes = (style: StyleTree | undefined) => toAttributes(style, COLORS);

/**
 * Returns a block's style, in which the border's colour refers to its preset. If the sides of the border
 * differ, their colours are already in the attribute `style`, even those that are presets.
 */
export const borderAttributesToStyle = (attributes: BlockAttributeValues): StyleTree =>
	hasSplitBorders(attributes.style?.border) ? attributes.style : toStyle(attributes, BORDER);

export const borderStyleToAttributes = (style: StyleTree | undefined): BlockAttributeValues =>
	hasSplitBorders(style?.border as object | undefined)
		? { style, borderColor: undefined }
		: toAttributes(style, BORDER);

/** Returns the style without one property of its border. @public */
export const removeBorderAttribute = (style: StyleTree | undefined, attribute: string) =>
	cleanEmptyObject(setImmutably(style, ['border', attribute], undefined));
