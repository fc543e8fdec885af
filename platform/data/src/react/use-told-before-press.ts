import { useEffect } from 'react';
import { tellWaitingViews } from '../selection/notify';

const tellBeforeShortcut = ({ ctrlKey, metaKey, altKey }: KeyboardEvent) => {
	if (ctrlKey || metaKey || altKey) tellWaitingViews();
};

/**
 * Makes a browser render the text that was typed last before it handles a press, because the handler may use
 * the props of the last rendering. On a phone, the editor's root view does this.
 */
export function useToldBeforePress(): void {
	useEffect(() => {
		if (typeof document === 'undefined') return undefined;
		document.addEventListener('pointerdown', tellWaitingViews, true);
		document.addEventListener('focusin', tellWaitingViews, true);
		document.addEventListener('keydown', tellBeforeShortcut, true);
		return () => {
			document.removeEventListener('pointerdown', tellWaitingViews, true);
			document.removeEventListener('focusin', tellWaitingViews, true);
			document.removeEventListener('keydown', tellBeforeShortcut, true);
		};
	}, []);
}
