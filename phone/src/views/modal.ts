import { emit } from '../fabric/events';
import { addRemoval } from '../fabric/tree';
import type { Behaviour, View } from '../fabric/view';
import { fault } from '../runtime/report';
import { isIOS } from '../runtime/setup';

const shown = new Set<View>();

/** Returns the open sheets, the topmost one last. */
export const sheets = (): View[] => [...shown];

export const modal: Behaviour = {
	update(view, { visible = true }) {
		if (visible === shown.has(view)) return;
		if (!visible) {
			shown.delete(view);
			emit(view, 'topDismiss');
			return;
		}
		const other = sheets().find((sheet) => !view.lineage.includes(sheet));
		if (isIOS && other) {
			fault(`iOS refuses a sheet (${view.owners}) while another is up (${other.owners})`);
		}
		shown.add(view);
		emit(view, 'topShow');
	},
	remove: (view) => addRemoval(() => shown.delete(view)),
};
