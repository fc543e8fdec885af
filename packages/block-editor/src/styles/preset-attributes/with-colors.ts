import type { PresetColor } from '../../store/settings';
import { getColorClassName, toClass } from '../supports/presets/class-names';
import {
	getColorObjectByAttributeValues,
	getColorObjectByColorValue,
	getMostReadableColor,
} from '../supports/presets/find';
import { createBlockWrapper, type PresetProps, usePresetProps } from './preset-pair';
import { usePalette } from './use-presets';

/** An attribute that holds a colour, or several with what they paint ("background-color" …). */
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

/** Gives the view of a block the colours that its attributes hold, and setters for them. */
export const withColors = createColorWrapper(usePalette, 'withColors');

/** The same with a palette of the block's own. */
export const createCustomColorsHOC = (palette: readonly PresetColor[]) =>
	createColorWrapper(() => palette, 'withCustomColors');
