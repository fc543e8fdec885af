import { emit } from '../fabric/events';
import { addRemoval } from '../fabric/tree';
import type { Behaviour, View } from '../fabric/view';
import { now } from '../runtime/loop';
import { fault } from '../runtime/report';
import { isIOS } from '../runtime/setup';
import { coverFocus, uncoverFocus } from './keyboard';

const shown = new Set<View>();

/** The sheet over which the host has opened a screen of its own, and when. */
let presenter: { sheet?: View; at: number } | undefined;

export function openHostScreen(): void {
	presenter = { sheet: sheets().at(-1), at: now() };
}

/** No user is done with a screen of the host before that, in milliseconds. */
const LEAST_STAY = 1000;

function hide(view: View): void {
	if (!shown.delete(view)) return;
	uncoverFocus(view);
	if (!isIOS || view !== presenter?.sheet) return;
	if (now() < presenter.at + LEAST_STAY) {
		fault(`iOS closes the host's screen instead of the sheet below it (${view.owners})`);
	}
}

/** Returns the open sheets, the topmost one last. */
export const sheets = (): View[] => [...shown];

let refusedUntil = 0;

/** Ignores sheets for some milliseconds, as iOS does while a screen of the host is closing. */
export function refuseSheets(duration: number): void {
	refusedUntil = now() + duration;
}

export const modal: Behaviour = {
	update(view, { visible = true }) {
		if (visible === shown.has(view)) return;
		if (!visible) {
			hide(view);
			emit(view, 'topDismiss');
			return;
		}
		if (isIOS && now() < refusedUntil) return;
		const other = sheets().find((sheet) => !view.lineage.includes(sheet));
		if (isIOS && other) {
			fault(`iOS refuses a sheet (${view.owners}) while another is up (${other.owners})`);
		}
		shown.add(view);
		coverFocus(view);
		emit(view, 'topShow');
	},
	remove: (view) => addRemoval(() => hide(view)),
};
