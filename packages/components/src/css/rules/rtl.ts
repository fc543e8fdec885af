import { isRTL } from '@veltrane/i18n';

type Styles = Readonly<Record<string, string | number>>;

/** Pairs of words in names of styles; the first pair that a name holds is the one exchanged. */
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

/** The styles with left and right exchanged in their names. */
export const convertLTRToRTL = (styles: Styles): Styles =>
	Object.fromEntries(Object.entries(styles).map(([name, value]) => [mirrorName(name), value]));

const toCSS = (styles: Styles) =>
	Object.entries(styles)
		.map(([name, value]) => `${name.replace(/[A-Z]/g, '-$&').toLowerCase()}:${value};`)
		.join('');

/** CSS that follows the direction of the locale each time it is asked for. */
export const rtl = Object.assign(
	(ltrStyles: Styles = {}, rtlStyles?: Styles) =>
		() =>
			toCSS(isRTL() ? (rtlStyles ?? convertLTRToRTL(ltrStyles)) : ltrStyles),
	{ watch: () => isRTL() },
);
