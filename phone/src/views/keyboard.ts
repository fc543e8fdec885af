/** The focus, and the on-screen keyboard that opens and closes with it. */
import { emitInput } from '../fabric/events';
import { addRemoval, disturbances, viewsByTag } from '../fabric/tree';
import type { View } from '../fabric/view';
import { emitDeviceEvent } from '../modules/module';
import { post } from '../runtime/loop';
import { fault } from '../runtime/report';
import { device, isIOS } from '../runtime/setup';

let holder: { view: View; blur: () => void; focus: () => void } | undefined;
let isUp = false;

export const focusedView = (): View | undefined => holder?.view;

function followFocus(): void {
	if (isUp === Boolean(holder)) return;
	isUp = !isUp;
	const height = isUp ? device.keyboardHeight : 0;
	const place = { screenX: 0, screenY: device.height - height, width: device.width, height };
	const event = {
		duration: 250,
		easing: 'keyboard',
		startCoordinates: place,
		endCoordinates: place,
		isEventFromThisApp: true,
	};
	const move = isUp ? 'Show' : 'Hide';
	for (const name of [...(isIOS ? ['WillChangeFrame', `Will${move}`] : []), `Did${move}`]) {
		emitDeviceEvent(`keyboard${name}`, event);
	}
}

function dropFocus(view: View): void {
	if (holder?.view !== view) return;
	holder = undefined;
	// Closes the keyboard in a later task, because another view may take the focus immediately.
	post(followFocus);
}

const removed = new WeakSet<View>();

/**
 * Takes the focus from a view that a commit removes. The view keeps the focus until the phone has carried out
 * the removal, and its blur event then reaches no handler.
 */
export const loseFocus = (view: View): void =>
	addRemoval(() => {
		removed.add(view);
		if (holder?.view !== view) return;
		holder.blur();
		const sheet = view.lineage.find(({ isModal }) => isModal);
		if (isIOS || !sheet || sheet.isGone) return;
		const isNext = ({ name, lineage }: View) =>
			name === 'AndroidTextInput' && lineage.includes(sheet);
		const next = [...viewsByTag.values()].find(isNext);
		if (next) fault(`Android gives the focus of a removed field to the next one (${next.owners})`);
	});

// A view that is taken off the screen loses the focus, even if it is added again at once.
disturbances.push((find) => {
	const [cause, why] = (holder && find(holder.view)) ?? [];
	// The screen of a sheet loses the keyboard rightly when another one covers it.
	if (why === 'emptied' && cause!.props.display !== 'none') {
		const names = [holder!.view, cause!].map((view) => view.toJSON());
		fault(`${names[0]} loses the keyboard, because ${names[1]} needs collapsable={false}`);
	}
	if (cause) holder!.blur();
});

function tellFocus(view: View, type: 'topFocus' | 'topBlur', data?: object): void {
	emitInput(view, type, data);
	if (device.manners.includes('tellsFocusTwice') && view.name === 'Marquet')
		emitInput(view, type, data);
}

/** Creates the `focus` and `blur` commands for a type of view. `describe` returns the data of the blur event. */
export function focusCommands(describe: (view: View) => object = () => ({})) {
	function blur(view: View): void {
		if (holder?.view !== view) return;
		tellFocus(view, 'topBlur', describe(view));
		dropFocus(view);
	}
	function focus(view: View): void {
		if (holder?.view === view || removed.has(view)) return;
		holder?.blur();
		holder = { view, blur: () => blur(view), focus: () => focus(view) };
		tellFocus(view, 'topFocus');
		followFocus();
	}
	return { focus, blur };
}

/** The texts that had the keyboard before a sheet opened, by the sheet. */
const covered = new Map<View, () => void>();

/** Does what iOS does when a sheet opens: it takes the keyboard from the text below. */
export function coverFocus(sheet: View): void {
	if (!isIOS || !holder) return;
	covered.set(sheet, holder.focus);
	holder.blur();
}

/** Gives the keyboard back, whatever the script has selected meanwhile. */
export function uncoverFocus(sheet: View): void {
	if (!holder) covered.get(sheet)?.();
	covered.delete(sheet);
}
