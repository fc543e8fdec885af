import type { BlockAttributeValues } from '@veltrane/blocks';
import { createHigherOrderComponent, useEvent } from '@veltrane/compose';
import { type ComponentType, useMemo } from 'react';

/** The props that the wrapper needs, and that every block's view already gets. */
export interface BlockProps {
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

type Value = string | number | undefined;

/** For each attribute that holds a preset: a prop with the preset's value, and a prop that sets it. */
export type PresetProps<Name extends string, Preset> = Record<Name, Preset> &
	Record<`set${Capitalize<Name>}`, (value?: string) => void>;

const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);

/**
 * Returns the name of the attribute that holds a custom value in place of a preset, such as `customTextColor`
 * for `textColor`.
 */
export const customKey = (name: string): string => `custom${capital(name)}`;

/**
 * Returns the changes to the two attributes that can hold a value. With a slug, the preset's attribute is set
 * and the custom attribute is cleared. Without a slug, it is the other way round.
 */
export const toPair = (name: string, value: Value, slug?: string): BlockAttributeValues => ({
	[name]: slug,
	[customKey(name)]: slug ? undefined : value,
});

/**
 * Returns the values of the named preset attributes, with a setter for each. The values are read again only
 * when an attribute or the presets change; the setters never change.
 */
export function usePresetProps<Name extends string, Held>(
	names: readonly Name[],
	{ attributes, setAttributes }: BlockProps,
	presets: unknown,
	read: (name: Name, slug?: string, custom?: string) => Held,
	findSlug: (value: Value) => string | undefined,
): PresetProps<Name, Held> {
	const set = useEvent((name: string, value: Value) =>
		setAttributes(toPair(name, value, findSlug(value))),
	);
	const setters = useMemo(
		() => names.map((name) => [`set${capital(name)}`, (value: Value) => set(name, value)]),
		[names, set],
	);
	const pairs = names.map((name) => [attributes[name], attributes[customKey(name)]]);
	return useMemo(
		() =>
			Object.fromEntries([
				...names.map((name, index) => [name, read(name, ...pairs[index]!)]),
				...setters,
			]),
		// oxlint-disable-next-line react/exhaustive-deps -- always as many, and `read` sees only these
		[presets, setters, ...pairs.flat()],
	);
}

/** Makes a higher-order component that passes the hook's result to a block's view as additional props. */
export const createBlockWrapper =
	<Provided extends object>(useProvided: (props: BlockProps) => Provided, name: string) =>
	<Props extends BlockProps>(
		EditView: ComponentType<Props>,
	): ComponentType<Omit<Props, keyof Provided>> =>
		createHigherOrderComponent<Props, Omit<Props, keyof Provided>>(
			(View) =>
				function Wrapper(props) {
					const own = props as Props;
					return <View {...own} {...useProvided(own)} />;
				},
			name,
		)(EditView);
