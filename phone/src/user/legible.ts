/** Checks that texts can be read: none may be cut off. */
import { layOut } from '../fabric/layout';
import { linesOf } from '../fabric/letters';
import { screen } from '../fabric/tree';
import type { View } from '../fabric/view';
import { emitDeviceEvent } from '../modules/module';
import { wait } from '../runtime/loop';
import { natively } from '../runtime/meter';
import { device } from '../runtime/setup';
import { sheets } from '../views/modal';
import { contents, describe, SLACK, views, wordsOf } from './look';

/** Changes the size of all texts, as a user does in the phone's settings. */
export async function setTextSize(textSize: number): Promise<void> {
	device.textSize = textSize;
	for (const view of views()) {
		if (view.isText) view.yoga?.markDirty();
	}
	const window = { width: device.width, height: device.height, scale: 3, fontScale: textSize };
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

/** Lists the texts that can't be read on the topmost sheet, or on the screen if no sheet is open. */
export const illegible = (): string[] =>
	contents(sheets().at(-1) ?? screen).flatMap((view) => {
		const words = wordsOf(view);
		return words && isCutOff(view, words) ? [`${describe(view)} is cut off`] : [];
	});
