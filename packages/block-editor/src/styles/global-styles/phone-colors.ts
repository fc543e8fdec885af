import { toNativeColor } from '@veltrane/components/plain';
import { processColor } from 'react-native';
import type { BlockTheme } from './types';

/**
 * Returns a theme's colour in a notation that native views read, or nothing if only browsers can read it. A word
 * that is no colour, such as "inherit", is returned unchanged.
 */
export function toPhoneColor(value: string | undefined): string | undefined {
	if (typeof value !== 'string' || processColor(value) != null) return value;
	return toNativeColor(value) ?? (/^[\w-]*$/.test(value) ? value : undefined);
}

/**
 * Rewrites the theme's colours of a page or block for native views. If its background is left out, so are the
 * colours of the texts on it: on another background, nobody could read them.
 */
export function rewriteColors(theme: BlockTheme): void {
	const colors = Object.entries(theme.color ?? {}).map(([part, value]) => [
		part,
		part === 'gradient' ? value : toPhoneColor(value),
	]);
	const isUnreadable = colors.some(([part, value]) => part === 'background' && value === undefined);
	if (isUnreadable) delete theme.elements?.link?.color;
	theme.color = Object.fromEntries(
		colors.filter(([part, value]) => value !== undefined && !(isUnreadable && part === 'text')),
	);
}
