/** Somebody at a keyboard with keys, whose Tab key leads from one view to the next. */
import { emitInput } from '../fabric/events';
import { behaviours, type View } from '../fabric/view';
import { wait } from '../runtime/loop';
import { isIOS } from '../runtime/setup';
import { sheets } from '../views/modal';
import { isField, sayingOf, stops } from './listen';
import { matches, type Name, views } from './look';

/** On Android each view may take the focus, whatever is around it. */
const takesFocus = (view: View): boolean =>
	isField(view) ||
	Boolean(view.props.focusable || view.props.accessible || view.props.hasTVPreferredFocus);

/** iOS stops where its screen reader does. */
const focusable = (): View[] => (isIOS ? stops() : views(sheets().at(-1)).filter(takesFocus));

/** Where the Tab key stops, from the view that was given the focus to the end. */
export function tabStops(): string[] {
	const all = focusable();
	const start = all.findIndex(({ props }) => props.hasTVPreferredFocus);
	return all.slice(Math.max(0, start)).map(sayingOf);
}

/** Where Shift and Tab lead from the view that was given the focus: on Android to one that names it as the next. */
export function tabBack(): string {
	const all = focusable();
	const start = all.findIndex(({ props }) => props.hasTVPreferredFocus);
	const naming = all.find(({ props }) => props.nextFocusForward === all[start]?.tag);
	return sayingOf(naming ?? all.at(start - 1)!);
}

/** Presses Enter at one of these. A text is written in as soon as the Tab key has come to it. */
export async function enter(saying: Name): Promise<void> {
	const view = focusable().find((stop) => matches(saying, sayingOf(stop)));
	if (!view)
		throw new Error(`The Tab key doesn't stop at ${saying}, but at\n${tabStops().join('\n')}`);
	if (isField(view)) behaviours.get(view.name)!.commands!.focus!(view);
	// A key has no place on the screen.
	else emitInput(view, 'topClick');
	await wait(900);
}
