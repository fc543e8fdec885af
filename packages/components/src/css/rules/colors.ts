import { colord, extend } from 'colord';
import namesPlugin from 'colord/plugins/names';

extend([namesPlugin]);

const gray = {
	900: '#1e1e1e',
	800: '#2f2f2f',
	700: '#757575',
	600: '#949494',
	400: '#ccc',
	300: '#ddd',
	200: '#e0e0e0',
	100: '#f0f0f0',
} as const;
const white = '#fff';
const alert = { yellow: '#f0b849', red: '#d94f4f', green: '#4ab866' } as const;

/** Returns a custom property that a page may set, with a fallback for pages that don't. */
const themed = (name: string, fallback: string) =>
	`var(--vt-components-color-${name}, ${fallback})`;

const theme = {
	accent: themed('accent', 'var(--vt-admin-theme-color, #3858e9)'),
	accentDarker10: themed('accent-darker-10', 'var(--vt-admin-theme-color-darker-10, #2a46c4)'),
	accentDarker20: themed('accent-darker-20', 'var(--vt-admin-theme-color-darker-20, #1f359b)'),
	accentInverted: themed('accent-inverted', white),
	background: themed('background', white),
	foreground: themed('foreground', gray[900]),
	foregroundInverted: themed('foreground-inverted', white),
	gray: {
		900: themed('gray-900', gray[900]),
		800: themed('gray-800', gray[800]),
		700: themed('gray-700', gray[700]),
		600: themed('gray-600', gray[600]),
		400: themed('gray-400', gray[400]),
		300: themed('gray-300', gray[300]),
		200: themed('gray-200', gray[200]),
		100: themed('gray-100', gray[100]),
	},
} as const;

const ui = {
	background: theme.background,
	backgroundDisabled: theme.gray[100],
	border: theme.gray[600],
	borderHover: theme.gray[700],
	borderFocus: theme.accent,
	borderDisabled: theme.gray[400],
	textDisabled: theme.gray[600],
	darkGrayPlaceholder: `color-mix(in srgb, ${theme.foreground}, transparent 38%)`,
	lightGrayPlaceholder: `color-mix(in srgb, ${theme.background}, transparent 35%)`,
} as const;

/** The colours of the browser edition. The views on a phone use the colours in `style/`. */
export const COLORS = Object.freeze({ gray, white, alert, theme, ui });

export const rgba = (color = '', alpha = 1): string => colord(color).alpha(alpha).toRgbString();

const resolved = new Map<string, string>();

/**
 * Returns the colour that a CSS text has in the page, with custom properties resolved, or an empty string if
 * it isn't known.
 */
function resolveColor(color: unknown): string {
	if (typeof color !== 'string') {
		return '';
	}
	if (colord(color).isValid()) {
		return color;
	}
	if (!color.includes('var(') || typeof document === 'undefined') {
		return '';
	}
	let answer = resolved.get(color);
	if (answer === undefined) {
		const probe = findProbe();
		probe.style.background = color;
		answer = getComputedStyle(probe).backgroundColor;
		probe.style.background = '';
		resolved.set(color, answer);
	}
	return answer;
}

/** Returns an empty element, added to the page once, whose background is used to resolve colours. */
function findProbe(): HTMLElement {
	const marker = 'data-components-color-probe';
	const found = document.querySelector<HTMLElement>(`[${marker}]`);
	if (found) {
		return found;
	}
	const probe = document.createElement('div');
	probe.setAttribute(marker, '');
	return document.body.appendChild(probe);
}

/** Returns black or white, whichever can be read on the colour. */
export const getOptimalTextColor = (color: unknown): '#000000' | '#ffffff' =>
	colord(resolveColor(color)).isLight() ? '#000000' : '#ffffff';

export const getOptimalTextShade = (color: unknown): 'light' | 'dark' =>
	getOptimalTextColor(color) === '#000000' ? 'dark' : 'light';
