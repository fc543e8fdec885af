/** A user with a hardware keyboard, whose Tab key moves from view to view. */
import { emitInput } from '../fabric/events';
import { behaviours, type View } from '../fabric/view';
import { wait } from '../runtime/loop';
import { isIOS } from '../runtime/setup';
import { sheets } from '../views/modal';
import { isField, sayingOf, stops } from './listen';
import { matches, type Name, views } from './look';

/** Whether a view takes the keyboard's focus on Android. Its ancestors make no difference. */
const takesFocus = (view: View): boolean =>
	isField(view) ||
	Boolean(view.props.focusable || view.props.accessible || view.props.hasTVPreferredFocus);

/** Returns the views at which the Tab key stops. On iOS they are those at which the screen reader stops. */
const focusable = (): View[] => (isIOS ? stops() : views(sheets().at(-1)).filter(takesFocus));

/** Returns the texts that describe the Tab key's stops, from the view that has the initial focus to the end. */
export function tabStops(): string[] {
	const all = focusable();
	const start = all.findIndex(({ props }) => props.hasTVPreferredFocus);
	return all.slice(Math.max(0, start)).map(sayingOf);
}

/**
 * Returns the text that describes the stop to which Shift and Tab lead from the view with the initial focus.
 * This is the stop before that view or, on Android, a view that names it as `nextFocusForward`.
 */
export function tabBack(): string {
	const all = focusable();
	const start = all.findIndex(({ props }) => props.hasTVPreferredFocus);
	const naming = all.find(({ props }) => props.nextFocusForward === all[start]?.tag);
	return sayingOf(naming ?? all.at(start - 1)!);
}

/**
 * Presses Enter at the stop that `saying` describes. A text field only gets the focus, since it can be typed
 * into as soon as the Tab key has reached it.
 */
export async function enter(saying: Name): Promise<void> {
	const view = focusable().find((stop) => matches(saying, sayingOf(stop)));
	if (!view)
		throw new Error(`The Tab key doesn't stop at ${saying}, but at\n${tabStops().join('\n')}`);
	if (isField(view)) behaviours.get(view.name)!.commands!.focus!(view);
	// A click by key has no position, so there are no touch events.
	else emitInput(view, 'topClick');
	await wait(900);
}
