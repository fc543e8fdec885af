import type { Block } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { useRef } from 'react';
import { useSettings } from '../../edit-context';
import {
	type MergedStyle,
	getMergedGlobalStyles,
	pickStyleAttributes,
	useGlobalStyles,
	useMobileGlobalStylesColors,
} from '../../styles/global-styles';
import { store } from '../../store';
import type { PresetFontSize } from '../../store/settings';

const NO_FONT_SIZES: readonly PresetFontSize[] = [];

/** What the look of a block is made of. */
type Ingredients = Parameters<typeof getMergedGlobalStyles>;

/** The look of a block; the same object until something that it is made of has changed. */
export function useMergedStyle(
	name: string,
	attributes: Block['attributes'],
	wrapperStyle: MergedStyle | undefined,
): MergedStyle {
	const baseStyles = useSelect(
		(select) => select(store).getSettings().__experimentalGlobalStylesBaseStyles,
		[],
	);
	const [fontSizes = NO_FONT_SIZES] = useSettings('typography.fontSizes') as [PresetFontSize[]?];
	const ingredients: Ingredients = [
		baseStyles,
		useGlobalStyles(),
		wrapperStyle,
		pickStyleAttributes(attributes),
		useMobileGlobalStylesColors(),
		name,
		fontSizes,
	];
	const held = useRef<{ ingredients: Ingredients; style: MergedStyle }>(undefined);
	if (!held.current || !fastDeepEqual(held.current.ingredients, ingredients)) {
		held.current = { ingredients, style: getMergedGlobalStyles(...ingredients) };
	}
	return held.current.style;
}
