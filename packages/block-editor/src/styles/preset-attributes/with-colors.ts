import type { PresetColor } from '../../store/settings';
import { getColorClassName, toClass } from '../supports/presets/class-names';
import {
	getColorObjectByAttributeValues,
	getColorObjectByColorValue,
	getMostReadableColor,
} from '../supports/presets/find';
import { createBlockWrapper, type PresetProps, usePresetProps } from './preset-pair';
import { usePalette } from './use-presets';

/**
 * The name of an attribute that holds a colour, or several such names, each with the CSS property that it
 * colours, such as "background-color".
 */
type ColorType<Name extends string> = Name | Readonly<Record<Name, string>>;

interface BlockColor extends Partial<PresetColor> {
	class?: string;
}

type ColorProps<Name extends string> = PresetProps<Name, BlockColor> & {
	colorUtils: { getMostReadableColor: (value: string) => string | undefined };
};

const createColorWrapper =
	(usePaletteOfView: () => readonly PresetColor[], displayName: string) =>
	<Name extends string>(...types: ColorType<Name>[]) => {
		const contexts = new Map<Name, string>(
			types.flatMap((type) =>
				typeof type === 'string'
					? [[type, toClass(type)] as const]
					: (Object.entries(type) as [Name, string][]),
			),
		);
		const names = [...contexts.keys()];
		return createBlockWrapper((props): ColorProps<Name> => {
			const palette = usePaletteOfView();
			const colors = usePresetProps(
				names,
				props,
				palette,
				(name, slug, custom): BlockColor => {
					const color = getColorObjectByAttributeValues(palette, slug, custom);
					return { ...color, class: getColorClassName(contexts.get(name), color.slug) };
				},
				(value) => getColorObjectByColorValue(palette, value as string)?.slug,
			);
			return {
				...colors,
				colorUtils: { getMostReadableColor: (value) => getMostReadableColor(palette, value) },
			};
		}, displayName);
	};

/** Passes the colours of the named attributes to a block's view, with a setter for each. */
export const withColors = createColorWrapper(usePalette, 'withColors');

/** Makes a `withColors` that uses the given palette in place of the theme's. */
export const createCustomColorsHOC = (palette: readonly PresetColor[]) =>
	createColorWrapper(() => palette, 'withCustomColors');
