import { parseColor } from '@veltrane/components/plain';
import { BackgroundScheme, usePreferredColorScheme } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { type Colord, colord } from 'colord';
import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { store } from '../../store';
import { PAPER, blend, getSchemeOn } from '../../styles/global-styles/readable-colors';
import type { EditorStyle } from '../../styles/sheet/output';

/** Parses a computed colour. Only browsers can read some notations, such as `color()`. */
function readColor(color: string): Colord {
	const known = parseColor(color);
	if (known) return known;
	const pixel = new OffscreenCanvas(1, 1).getContext('2d')!;
	pixel.fillStyle = color;
	pixel.fillRect(0, 0, 1, 1);
	const [r, g, b, alpha] = pixel.getImageData(0, 0, 1, 1).data;
	return colord({ r: r!, g: g!, b: b!, a: alpha! / 255 });
}

/** Returns the colours of the page's text and background, or undefined if the theme sets no background. */
function readColors(page: HTMLElement) {
	const [style, around] = [page, page.parentElement!].map((element) => getComputedStyle(element));
	const background = readColor(style!.backgroundColor);
	const hasPicture = style!.backgroundImage !== 'none';
	if (!hasPicture && background.alpha() === 0) return undefined;
	// If the theme sets no text colour, the page inherits that of the canvas, which is for panels.
	const text = style!.color === around!.color ? undefined : readColor(style!.color);
	// The colours of a picture or a gradient are unknown, but the theme's text is readable on it.
	const ground = hasPicture
		? PAPER[text && !text.isDark() ? 'dark' : 'light']
		: blend(background, readColor(around!.backgroundColor)).toHex();
	return { ...(text && { text: text.toHex() }), background: ground };
}

/**
 * Reads the theme's colours from the page to which its style sheets apply, and passes them on to the views of
 * blocks, as a host does on a phone. The returned ref is for the page.
 */
export function useColorsOfPage(
	sheets: readonly EditorStyle[] | undefined,
): RefObject<HTMLDivElement | null> {
	const page = useRef<HTMLDivElement>(null);
	const { updateSettings } = useDispatch(store);
	// Many themes have other colours on a dark device.
	const device = usePreferredColorScheme();
	useLayoutEffect(() => {
		const { style } = page.current!;
		style.color = '';
		const color = readColors(page.current!);
		// A theme that sets no background gets that of the device, on which its text may be unreadable.
		if (!color) style.color = 'inherit';
		updateSettings({ __experimentalGlobalStylesBaseStyles: { color } });
	}, [sheets, device, updateSettings]);
	return page;
}

/** Has the views inside follow the colour scheme in which they can be seen on the theme's background. */
export function OnPage({ children }: { children?: ReactNode }): ReactNode {
	const theme = useSelect(
		(select) => select(store).getSettings().__experimentalGlobalStylesBaseStyles,
		[],
	);
	return (
		<BackgroundScheme value={getSchemeOn(theme?.color?.background)}>{children}</BackgroundScheme>
	);
}
