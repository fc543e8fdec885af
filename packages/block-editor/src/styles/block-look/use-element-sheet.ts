import { type BlockAttributeValues, __EXPERIMENTAL_ELEMENTS as ELEMENTS } from '@veltrane/blocks';
import { useInstanceId } from '@veltrane/compose';
import { compileCSS } from '@veltrane/style-rules';
import { useMemo } from 'react';
import type { StyleTree } from '../config/types';
import { scopeSelector } from '../sheet/selectors';
import { shouldSkipSerialization } from '../supports/skip-serialization';
import { useStyleOverride } from './use-style-override';

/** The elements inside a block that the block may style, by the colour support's feature that allows it. */
const STYLED_ELEMENTS = {
	button: ['button'],
	link: ['link'],
	heading: ['heading', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6'],
};

const getElementSheet = (name: string, elements: StyleTree['elements'], scope: string): string =>
	Object.entries(STYLED_ELEMENTS)
		.flatMap(([feature, names]) => (shouldSkipSerialization(name, 'color', feature) ? [] : names))
		.map((element) => {
			const own = elements?.[element];
			const hover = element === 'link' ? (own?.[':hover'] as StyleTree) : undefined;
			const selector = scopeSelector(scope, ELEMENTS[element]!);
			return compileCSS(own, { selector }) + compileCSS(hover, { selector: `${selector}:hover` });
		})
		.join('');

/**
 * Adds a style sheet to the canvas with a block's styles for the elements inside it, until the view is
 * unmounted. Returns the class that the sheet's selectors use for the block.
 */
export function useElementSheet({ clientId, name, style }: BlockAttributeValues): string {
	const className = useInstanceId(useElementSheet, 'vt-elements');
	const elements: StyleTree['elements'] = style?.elements;
	const css = useMemo(
		() => getElementSheet(name, elements, `.editor-styles-wrapper .${className}`),
		[name, elements, className],
	);
	// The block's `clientId` sorts the sheets, so that the sheet of an inner block follows that of its
	// container.
	useStyleOverride({ css, clientId });
	return className;
}
