import type { BlockAttributeValues } from '@veltrane/blocks';
import { createHigherOrderComponent, useEvent } from '@veltrane/compose';
import { type ComponentType, useMemo } from 'react';

/** What the view of a block has to be given already. */
export interface BlockProps {
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

type Value = string | number | undefined;

/** What a view gets for its attributes that hold presets: each one's value, and a way to change it. */
export type PresetProps<Name extends string, Preset> = Record<Name, Preset> &
	Record<`set${Capitalize<Name>}`, (value?: string) => void>;

const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);

/** Beside an attribute with the name of a preset stands one with a value that has no name. */
export const customKey = (name: string): string => `custom${capital(name)}`;

/** The pair of attributes for a value that has the slug, or none. */
export const toPair = (name: string, value: Value, slug?: string): BlockAttributeValues => ({
	[name]: slug,
	[customKey(name)]: slug ? undefined : value,
});

/**
 * What the attributes of these names hold, read anew only when one of them or the presets have changed, and
 * setters, which stay the same for the life of the view.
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

/** A wrapper that gives the view of a block what the hook makes of the block's attributes. */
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
