import { parseColor } from '@veltrane/components/plain';
import { type Colord, colord } from 'colord';

/**
 * The default colours of text (`INK`) and of the page behind it (`PAPER`), in the light and the dark colour
 * scheme.
 */
export const INK = { light: '#1a1a1a', dark: '#fff' };
export const PAPER = { light: '#fff', dark: '#000' };

/** The contrast below which a default colour, which nobody chose, is replaced by a readable one. */
const READABLE = 3;
/** The contrast below which a colour that the user chose gets a background of its own. */
const VISIBLE = 2;

/** Parses a background colour. Ignores translucent ones, as the colour behind them is unknown. */
function parseOpaque(color: string | undefined) {
	const parsed = parseColor(color);
	return parsed?.alpha() === 1 ? parsed : undefined;
}

/**
 * The colour scheme in which text is readable on a background; undefined when the background's colour is
 * unknown.
 */
export function getSchemeOn(background: string | undefined): 'light' | 'dark' | undefined {
	const ground = parseOpaque(background);
	return ground && (ground.contrast(INK.light) < ground.contrast(INK.dark) ? 'dark' : 'light');
}

function isFainter(limit: number, color: string, background: string | undefined): boolean {
	const ground = parseOpaque(background);
	const ink = ground && parseColor(color);
	return ink !== undefined && ink.contrast(ground) < limit;
}

/** Returns the usual text colour, or black or white if that would be unreadable on the background. */
export const getReadableColor = (usual: string, background: string | undefined): string =>
	isFainter(READABLE, usual, background) ? INK[getSchemeOn(background)!] : usual;

/**
 * Returns the colour that the user chose, or black or white if that would be invisible on the background.
 * Without a background, the page's colour counts.
 */
export function getVisibleColor(
	chosen: string,
	background: string | undefined,
	scheme: 'light' | 'dark',
): string {
	const ground = background ?? PAPER[scheme];
	return isFainter(VISIBLE, chosen, ground) ? INK[getSchemeOn(ground)!] : chosen;
}

/** The opacity of a placeholder, relative to that of its text. It is higher where the background is unknown. */
const HINT = { usual: 0.63, anywhere: 0.8 };
/**
 * The contrast below which a placeholder gets more opacity. This limit is stricter than those for texts,
 * because a placeholder is paler than its text although nobody has chosen that.
 */
const READABLE_HINT = 4.5;

/** Returns the colour of a text's placeholder: the text's colour, but paler. */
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

/** The visible colour of a translucent colour on top of an opaque one. */
export function blend(color: Colord, ground: Colord): Colord {
	const [top, under, alpha] = [color.toRgb(), ground.toRgb(), color.alpha()];
	const mix = (part: 'r' | 'g' | 'b') => alpha * top[part] + (1 - alpha) * under[part];
	return colord({ r: mix('r'), g: mix('g'), b: mix('b') });
}

/** Returns a background for text whose colour is invisible on the page, or nothing if the text is visible. */
export function getBacking(color: string, page: string): string | undefined {
	if (!isFainter(VISIBLE, color, page)) {
		return undefined;
	}
	return isFainter(READABLE, color, PAPER.light) ? INK.light : PAPER.light;
}
