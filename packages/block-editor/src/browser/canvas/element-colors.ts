import type { Select } from '@veltrane/data';
import { store } from '../../store';
import type { StyleTree } from '../../styles/config/types';
import { getOwnValue } from '../../styles/global-styles/own-values';
import { getNamedPresets } from '../../styles/preset-attributes/use-presets';
import { cleanEmptyObject } from '../../styles/supports/clean-empty-object';

/** The names of the elements in `style.elements` that apply to a block, the most specific first. */
const ELEMENTS: Readonly<Record<string, (level?: number) => string[]>> = {
	'core/heading': (level = 2) => [`h${level}`, 'heading'],
	'core/button': () => ['button'],
};

interface Colors {
	text?: string;
	background?: string;
	gradient?: string;
}

/**
 * Returns the colours that a block's containers set for all headings or all buttons inside them, or undefined
 * if they set none. On the site, a style sheet applies these colours to the heading or button. The block's
 * view in the canvas is no such HTML element, so it gets the colours from here.
 */
export function getElementColors(select: Select, clientId: string, name: string, level?: number) {
	const elements = ELEMENTS[name]?.(level);
	if (!elements) return undefined;
	const { getBlockAttributes, getBlockRootClientId } = select(store);
	let said: Colors = {};
	for (let id = getBlockRootClientId(clientId); id; id = getBlockRootClientId(id)) {
		const style = getBlockAttributes(id)?.style as StyleTree | undefined;
		for (const element of elements) said = { ...style?.elements?.[element]?.color, ...said };
	}
	const { text, background, gradient } = said;
	if (!text && !background && !gradient) return undefined;
	const colors = getNamedPresets(select, clientId, 'color.palette');
	const gradients = getNamedPresets(select, clientId, 'color.gradients');
	return cleanEmptyObject({
		color: getOwnValue(text, { colors }),
		backgroundColor: getOwnValue(background, { colors }),
		background: getOwnValue(gradient, { gradients }),
	});
}
