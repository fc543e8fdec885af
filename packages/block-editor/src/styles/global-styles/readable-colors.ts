import { type Colord, colord } from 'colord';
import { parseColor } from '../config/parse-color';

/** The colour of a text that has none, and of the page under it, in light and in dark surroundings. */
export const INK = { light: '#1a1a1a', dark: '#fff' };
export const PAPER = { light: '#fff', dark: '#000' };

/** A colour that merely stands in for a choice gives way below this contrast. */
const READABLE = 3;
/** A colour that somebody chose gets a ground of its own below this one. */
const VISIBLE = 2;

/** Only what covers the things behind it tells what a text stands on. */
function parseOpaque(color: string | undefined) {
	const parsed = parseColor(color);
	return parsed?.alpha() === 1 ? parsed : undefined;
}

/** Whether a background asks for the colours of the light or of the dark scheme; nothing for an unknown one. */
export function getSchemeOn(background: string | undefined): 'light' | 'dark' | undefined {
	const ground = parseOpaque(background);
	return ground && (ground.contrast(INK.light) < ground.contrast(INK.dark) ? 'dark' : 'light');
}

function isFainter(limit: number, color: string, background: string | undefined): boolean {
	const [ink, ground] = [parseColor(color), parseOpaque(background)];
	return ink !== undefined && ground !== undefined && ink.contrast(ground) < limit;
}

/** The usual colour of a text, or black or white where that can't be read on the background. */
export const getReadableColor = (usual: string, background: string | undefined): string =>
	isFainter(READABLE, usual, background) ? INK[getSchemeOn(background)!] : usual;

/** A chosen colour, or black or white where it can't be seen at all on the background or, without one, the page. */
export function getVisibleColor(
	chosen: string,
	background: string | undefined,
	scheme: 'light' | 'dark',
): string {
	const ground = background ?? PAPER[scheme];
	return isFainter(VISIBLE, chosen, ground) ? INK[getSchemeOn(ground)!] : chosen;
}

/** How much of a text's colour its hint has; more where nobody knows what is behind it. */
const HINT = { usual: 0.63, anywhere: 0.8 };
/** A hint is as small as the text, and nobody chose how pale it is: so it gets stronger below this contrast. */
const READABLE_HINT = 4.5;

/** The colour of what stands where a text of this colour will be written: that colour, paler. */
export function getHintColor(color: string, background: string | undefined): string {
	const [ink, ground] = [parseColor(color), parseOpaque(background)];
	if (!ink) {
		return color;
	}
	const withShare = (share: number) => ink.alpha(ink.alpha() * share);
	if (!ground) {
		return withShare(HINT.anywhere).toHex();
	}
	let share = HINT.usual;
	while (share < 1 && blend(withShare(share), ground).contrast(ground) < READABLE_HINT) {
		share += 0.05;
	}
	return withShare(Math.min(share, 1)).toHex();
}

/** What is seen of a colour that lets others through. */
function blend(color: Colord, ground: Colord): Colord {
	const [top, under, alpha] = [color.toRgb(), ground.toRgb(), color.alpha()];
	const mix = (part: 'r' | 'g' | 'b') => alpha * top[part] + (1 - alpha) * under[part];
	return colord({ r: mix('r'), g: mix('g'), b: mix('b') });
}

/** A background for a text that can't be seen on the page; nothing where it can. */
export function getBacking(color: string, page: string): string | undefined {
	if (!isFainter(VISIBLE, color, page)) {
		return undefined;
	}
	return isFainter(READABLE, color, PAPER.light) ? INK.light : PAPER.light;
}
