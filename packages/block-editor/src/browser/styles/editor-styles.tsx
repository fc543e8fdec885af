import { parseColor } from '@veltrane/components/plain';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, memo, useLayoutEffect, useMemo, useRef } from 'react';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import type { EditorStyle } from '../../styles/sheet/output';
import { transformStyles } from './transform-styles';

interface EditorStylesProps {
	styles?: readonly EditorStyle[] | Readonly<Record<string, EditorStyle>>;
	/** The selector of the element that the styles apply to. Without it, they apply to the whole page. */
	scope?: string;
}

const UNSEEN = {
	visibility: 'hidden',
	position: 'absolute',
	left: '-9999px',
	overflow: 'hidden',
} as const;

function getBackground(page: Document, scope: string | undefined): string | undefined {
	const read = (element: Element) => page.defaultView?.getComputedStyle(element).backgroundColor;
	const canvas = scope ? page.querySelector(scope) : page.body;
	if (canvas) return read(canvas);
	const standIn = page.body.appendChild(page.createElement('div'));
	standIn.className = 'editor-styles-wrapper';
	const background = read(standIn);
	standIn.remove();
	return background;
}

/**
 * Adds the style sheets and SVG drawings of the theme to the page, together with those of single blocks. Also
 * sets the class `is-dark-theme` on the page if the theme's background is dark.
 */
export const EditorStyles = memo(function EditorStyles({
	styles,
	scope,
}: EditorStylesProps): ReactNode {
	const overrides = useSelect((select) => unlock<Selectors>(select(store)).getStyleOverrides(), []);
	const { sheets, drawings } = useMemo(() => {
		const all: EditorStyle[] = Object.values(styles ?? {});
		const places = new Map(all.map(({ id }, place) => [id, place] as const).reverse());
		// The overrides aren't copied, as `transformStyles` caches its results by object.
		for (const [id, override] of overrides) all[places.get(id) ?? all.length] = override;
		return {
			sheets: transformStyles(
				all.filter(({ css }) => css),
				scope,
			),
			drawings: all
				.filter(({ __unstableType: type }) => type === 'svg' || type === 'svgs')
				.flatMap(({ assets }) => assets ?? [])
				.join(''),
		};
	}, [styles, overrides, scope]);

	const anchor = useRef<HTMLStyleElement>(null);
	useLayoutEffect(() => {
		const page = anchor.current!.ownerDocument;
		const color = parseColor(getBackground(page, scope));
		const isDark = color !== undefined && color.alpha() > 0 && color.luminance() <= 0.5;
		page.body.classList.toggle('is-dark-theme', isDark);
	}, [sheets, scope]);

	return (
		<>
			<style ref={anchor} />
			{sheets.map((css, index) => (
				<style key={index}>{css}</style>
			))}
			<svg
				xmlns="http://www.w3.org/2000/svg"
				viewBox="0 0 0 0"
				width="0"
				height="0"
				role="none"
				style={UNSEEN}
				dangerouslySetInnerHTML={{ __html: drawings }}
			/>
		</>
	);
});
