/** The focus, and the keyboard that comes and goes with it. */
import { emitInput } from '../fabric/events';
import { addRemoval } from '../fabric/tree';
import type { View } from '../fabric/view';
import { emitDeviceEvent } from '../modules/module';
import { post } from '../runtime/loop';
import { device, isIOS } from '../runtime/setup';

const HEIGHT = 300;

let holder: { view: View; blur: () => void } | undefined;
let isUp = false;

export const focusedView = (): View | undefined => holder?.view;

function followFocus(): void {
	if (isUp === Boolean(holder)) return;
	isUp = !isUp;
	const height = isUp ? HEIGHT : 0;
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
	// The next view may take it at once.
	post(followFocus);
}

const removed = new WeakSet<View>();

/** A view that a commit takes away has the keyboard until the phone hears of that. What it then tells reaches no handler. */
export const loseFocus = (view: View): void =>
	addRemoval(() => {
		removed.add(view);
		if (holder?.view === view) holder.blur();
	});

function tellFocus(view: View, type: 'topFocus' | 'topBlur', data?: object): void {
	emitInput(view, type, data);
	if (device.manners.includes('tellsFocusTwice') && view.name === 'Marquet')
		emitInput(view, type, data);
}

/** The commands of a kind of view that takes the keyboard; `describe` gives the data of its blur event. */
export function focusCommands(describe: (view: View) => object = () => ({})) {
	function blur(view: View): void {
		if (holder?.view !== view) return;
		tellFocus(view, 'topBlur', describe(view));
		dropFocus(view);
	}
	function focus(view: View): void {
		if (holder?.view === view || removed.has(view)) return;
		holder?.blur();
		holder = { view, blur: () => blur(view) };
		tellFocus(view, 'topFocus');
		followFocus();
	}
	return { focus, blur };
}
