/** Checks that texts can be read: none may be cut off. */
import { layOut } from '../fabric/layout';
import { linesOf } from '../fabric/letters';
import { screen } from '../fabric/tree';
import type { View } from '../fabric/view';
import { emitDeviceEvent } from '../modules/module';
import { wait } from '../runtime/loop';
import { natively } from '../runtime/meter';
import { describeWindow, device } from '../runtime/setup';
import { sheets } from '../views/modal';
import { contents, describe, SLACK, textOf, views, wordsOf } from './look';
import { BACKDROP } from './misplaced';
import { holds } from './sight';

/** Changes the size of all texts, as a user does in the phone's settings. */
export async function setTextSize(textSize: number): Promise<void> {
	device.textSize = textSize;
	for (const view of views()) {
		if (view.isText) view.yoga?.markDirty();
	}
	const window = describeWindow();
	emitDeviceEvent('didUpdateDimensions', { window, screen: window });
	natively(() => layOut(screen));
	await wait(100);
}

/** Whether a text needs more lines than it may have, or breaks within a word. */
function isCutOff({ name, props, frame }: View, words: string): boolean {
	const countLines = (text: string) => linesOf(text, props, frame.width + SLACK).length;
	// An address may have any length, and text inputs scroll.
	if (words.includes('://') || name.includes('TextInput')) return false;
	return (
		countLines(words) > (Number(props.numberOfLines) || Infinity) ||
		// Large letters may leave too little room for a long word.
		(device.textSize === 1 && words.split(/[\s-]/).some((word) => countLines(word) > 1))
	);
}

/** The contrast below which a text can't be told from its background. */
const VISIBLE = 2;

const channelsOf = (color: number) => [16, 8, 0].map((shift) => ((color >>> shift) & 255) / 255);

const brightnessOf = ([red, green, blue]: number[]) =>
	0.21 * red! ** 2.2 + 0.72 * green! ** 2.2 + 0.07 * blue! ** 2.2;

/** Returns the contrast of a text's colour, whose highest byte is its opacity, with an opaque background. */
function contrastOf(ink: number, ground: number): number {
	const opacity = (ink >>> 24) / 255;
	const behind = channelsOf(ground);
	const seen = channelsOf(ink).map((part, at) => part * opacity + behind[at]! * (1 - opacity));
	const [a, b] = [brightnessOf(seen), brightnessOf(behind)];
	return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

const isOpaque = ({ props }: View) => Number(props.backgroundColor) >>> 24 === 255;

/** Whether a text can't be told from the last of the backgrounds behind it, unless that is a picture. */
function isFaint(view: View, grounds: readonly View[]): boolean {
	const { frame, props } = view;
	const ground = grounds.findLast((one) => holds(one.frame, frame) || view.lineage.includes(one));
	if (ground && !isOpaque(ground)) return false;
	const page = device.scheme === 'dark' ? 0xff000000 : 0xffffffff;
	const { color = 0xff000000, placeholderTextColor = color } = props;
	const ink = textOf(view)?.trim() ? color : placeholderTextColor;
	return contrastOf(Number(ink), Number(ground?.props.backgroundColor ?? page)) < VISIBLE;
}

/** Lists the texts that can't be read on the topmost sheet, or on the screen if no sheet is open. */
export function illegible(): string[] {
	const top = sheets().at(-1) ?? screen;
	const shown = new Set(contents(top));
	const grounds: View[] = [];
	// The views are in the order in which they are painted.
	return views(top).flatMap((view) => {
		if (isOpaque(view) || BACKDROP.test(view.name)) grounds.push(view);
		const words = shown.has(view) && wordsOf(view);
		if (!words) return [];
		return [
			...(isCutOff(view, words) ? [`${describe(view)} is cut off`] : []),
			...(isFaint(view, grounds) ? [`${describe(view)} can't be told from its background`] : []),
		];
	});
}
