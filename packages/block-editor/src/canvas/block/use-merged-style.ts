import type { Block } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { useRef } from 'react';
import {
	type MergedStyle,
	getMergedGlobalStyles,
	pickStyleAttributes,
	useGlobalStyles,
	useMobileGlobalStylesColors,
} from '../../styles/global-styles';
import { store } from '../../store';
import { useFontSizes } from '../../styles/preset-attributes/use-presets';

/** The arguments that a block's style is computed from. */
type Ingredients = Parameters<typeof getMergedGlobalStyles>;

/** Returns the merged style of a block. The object stays the same until one of its sources changes. */
export function useMergedStyle(
	name: string,
	attributes: Block['attributes'],
	wrapperStyle: MergedStyle | undefined,
): MergedStyle {
	const baseStyles = useSelect(
		(select) => select(store).getSettings().__experimentalGlobalStylesBaseStyles,
		[],
	);
	const ingredients: Ingredients = [
		baseStyles,
		useGlobalStyles(),
		wrapperStyle,
		pickStyleAttributes(attributes),
		useMobileGlobalStylesColors(),
		name,
		useFontSizes(),
	];
	const held = useRef<{ ingredients: Ingredients; style: MergedStyle }>(undefined);
	if (!held.current || !fastDeepEqual(held.current.ingredients, ingredients)) {
		held.current = { ingredients, style: getMergedGlobalStyles(...ingredients) };
	}
	return held.current.style;
}
