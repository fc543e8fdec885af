import { useEvent } from '@veltrane/compose';
import { useRef } from 'react';

import type { BackHandler } from './context';

/**
 * Returns the functions that close a sheet, and those with which the sheet's content sets handlers for
 * closing.
 */
export function useClosing(onClose: (() => void) | undefined) {
	const closingHandler = useRef<(() => void) | null>(null);
	const backHandler = useRef<BackHandler | null>(null);

	const close = useEvent(() => {
		const handler = closingHandler.current;
		closingHandler.current = null;
		handler?.();
		onClose?.();
	});
	return {
		onHandleClosingBottomSheet: useEvent((handler: (() => void) | null) => {
			closingHandler.current = handler;
		}),
		onHandleHardwareButtonPress: useEvent((handler: BackHandler | null) => {
			backHandler.current = handler;
		}),
		close,
		goBack: useEvent(() => {
			if (!backHandler.current?.()) close();
		}),
	};
}
