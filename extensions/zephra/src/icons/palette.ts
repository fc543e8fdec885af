import { colord } from 'colord';
import { ZEPHRA_GREEN } from './color';

/** The base colour of each family, and its step on the family's scale, which is 50 by default. */
const FAMILIES: Readonly<Record<string, [color: string, step?: number]>> = {
	Gray: ['#666b72'],
	Blue: ['#2470b3'],
	Purple: ['#9550a0'],
	Pink: ['#c6386f'],
	Red: ['#d3383a'],
	Orange: ['#b06204'],
	Yellow: ['#997004'],
	Green: ['#048824'],
	Celadon: ['#04816a'],
	'Veltrane Blue': ['#04679c'],
	'Brevika Blue': ['#3660d8'],
	'Martello Purple': ['#7d56b5'],
	'Zephra Green': [ZEPHRA_GREEN, 40],
};

const STEPS = [0, 5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 100];

/** Returns the colour at a step of a family's scale, which runs from nearly white to nearly black. */
function shade(color: string, ownStep: number, step: number): string {
	const { l, ...hue } = colord(color).toHsl();
	const [end, endStep] = step < ownStep ? [97, 0] : [6, 100];
	return colord({ ...hue, l: l + ((end - l) * (step - ownStep)) / (endStep - ownStep) }).toHex();
}

const colors: Record<string, string> = { White: '#fff', Black: '#000' };
for (const [family, [color, ownStep = 50]] of Object.entries(FAMILIES)) {
	colors[family] = color;
	for (const step of STEPS) {
		colors[`${family} ${step}`] = step === ownStep ? color : shade(color, ownStep, step);
	}
}

export const palette = { version: '2.5.0', colors: colors as Readonly<Record<string, string>> };

/** The fills of social icons by their classes. The page that draws the icons must define the variables. */
export const socialIconFills: Readonly<Record<string, string>> = {
	'zephra-tessaro-social-icon': '#757575',
	'zephra-tessaro-social-icon.is-facebook': 'var(--color-facebook)',
	'zephra-tessaro-social-icon.is-twitter': 'var(--color-twitter)',
	'zephra-tessaro-social-icon.is-linkedin': 'var(--color-linkedin)',
	'zephra-tessaro-social-icon.is-plumeo': 'var(--color-plumeo)',
	'zephra-tessaro-social-icon.is-google': 'var(--color-gplus)',
};
