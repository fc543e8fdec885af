import { useEffect } from 'react';
import { notifyWaitingViews } from '../selection/notify';

const notifyBeforeShortcut = ({ ctrlKey, metaKey, altKey }: KeyboardEvent) => {
	if (ctrlKey || metaKey || altKey) notifyWaitingViews();
};

/**
 * Makes a browser render the text that was typed last before it handles a press, because the handler may use
 * the props of the last rendering. On a phone, the editor's root view does this.
 */
export function useNotifyBeforePress(): void {
	useEffect(() => {
		if (typeof document === 'undefined') return undefined;
		document.addEventListener('pointerdown', notifyWaitingViews, true);
		document.addEventListener('focusin', notifyWaitingViews, true);
		document.addEventListener('keydown', notifyBeforeShortcut, true);
		return () => {
			document.removeEventListener('pointerdown', notifyWaitingViews, true);
			document.removeEventListener('focusin', notifyWaitingViews, true);
			document.removeEventListener('keydown', notifyBeforeShortcut, true);
		};
	}, []);
}
