import { isRTL } from '@veltrane/i18n';

type Styles = Readonly<Record<string, string | number>>;

/** Pairs of words to exchange in the names of styles. Only the first pair that matches a name is used. */
const MIRRORED = [
	['-left', '-right'],
	['-right', '-left'],
	['Left', 'Right'],
	['Right', 'Left'],
] as const;

function mirrorName(name: string): string {
	if (name === 'left') return 'right';
	if (name === 'right') return 'left';
	const pair = MIRRORED.find(([from]) => name.includes(from));
	return pair ? name.replaceAll(pair[0], pair[1]) : name;
}

/** Exchanges left and right in the names of the styles. */
export const convertLTRToRTL = (styles: Styles): Styles =>
	Object.fromEntries(Object.entries(styles).map(([name, value]) => [mirrorName(name), value]));

const toCSS = (styles: Styles) =>
	Object.entries(styles)
		.map(([name, value]) => `${name.replace(/[A-Z]/g, '-$&').toLowerCase()}:${value};`)
		.join('');

/** Returns a function that gives the CSS for the writing direction of the current locale. */
export const rtl = Object.assign(
	(ltrStyles: Styles = {}, rtlStyles?: Styles) =>
		() =>
			toCSS(isRTL() ? (rtlStyles ?? convertLTRToRTL(ltrStyles)) : ltrStyles),
	{ watch: () => isRTL() },
);
