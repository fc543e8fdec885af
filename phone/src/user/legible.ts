/** Checks that texts can be read: none may overlap another one or be cut off. */
import { layOut } from '../fabric/layout';
import { linesOf } from '../fabric/letters';
import { screen } from '../fabric/tree';
import { behaviours, type Frame, lettersOf, type View } from '../fabric/view';
import { emitDeviceEvent } from '../modules/module';
import { wait } from '../runtime/loop';
import { natively } from '../runtime/meter';
import { device } from '../runtime/setup';
import { sheets } from '../views/modal';
import { scrollView } from '../views/scroll-view';
import { isShown, views } from './look';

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

/** Returns the visible texts in a view, without those on a screen that is covered by another one. */
function textsIn(view: View): View[] {
	if (
		!isShown(view) ||
		view.props.opacity === 0 ||
		view.props.accessibilityElementsHidden === true
	) {
		return [];
	}
	if (view.isText) return lettersOf(view.node!).trim() ? [view] : [];
	return view.children.flatMap(textsIn);
}

/** Differences of up to this many points come from rounding. */
const SLACK = 2;

const common = (a: Frame, b: Frame) => ({
	width: Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x),
	height: Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y),
});

/** Whether a text needs more lines than it may have, or extends beyond a view that hides its overflow. */
function isCutOff({ node, props, lineage }: View, frame: Frame): boolean {
	const letters = lettersOf(node!);
	const lines = linesOf(letters, props, frame.width + SLACK).length;
	// An address may be cut off, because it may have any length.
	if (!letters.includes('://') && lines > (Number(props.numberOfLines) || Infinity)) return true;
	// Only the views inside the nearest scroll view count, because the user can scroll to the rest of the
	// text.
	const end = lineage.findIndex(({ name }) => behaviours.get(name) === scrollView);
	return lineage.slice(0, end < 0 ? undefined : end).some((around) => {
		if (around.props.overflow !== 'hidden') return false;
		const { width, height } = common(frame, around.frame);
		return width < frame.width - SLACK || height < frame.height - SLACK;
	});
}

/** Lists the texts that can't be read on the topmost sheet, or on the screen if no sheet is open. */
export function illegible(): string[] {
	const texts = textsIn(sheets().at(-1) ?? screen).map((view) => ({
		view,
		frame: view.frame,
		words: JSON.stringify(lettersOf(view.node!)),
	}));
	return texts.flatMap(({ view, frame, words }, index) => [
		...(isCutOff(view, frame) ? [`${words} is cut off`] : []),
		...texts
			.slice(index + 1)
			.filter((other) => {
				const { width, height } = common(frame, other.frame);
				return width > SLACK && height > SLACK;
			})
			.map((other) => `${words} lies on ${other.words}`),
	]);
}
