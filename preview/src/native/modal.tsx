import { useEvent } from '@veltrane/compose';
import { type MouseEvent, useEffect } from 'react';
import {
	BackHandler,
	Modal as WebModal,
	type ModalProps,
	type NativeSyntheticEvent,
} from 'react-native-web';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

import { coverWindow } from './windows';

const noEvent = {} as NativeSyntheticEvent<null>;

/** Keeps clicks in a dialog from also pressing the view from which the dialog was opened. */
const ownClicks = { onClick: (event: MouseEvent) => event.stopPropagation() };

/** A dialog above everything else. While it is visible, the phone's back button calls `onRequestClose`. */
export function Modal({ visible = true, onRequestClose, children, ...props }: ModalProps) {
	const requestClose = useEvent(() => {
		onRequestClose?.(noEvent);
		return true;
	});
	useEffect(() => {
		if (!visible) return;
		const subscription = BackHandler.addEventListener('hardwareBackPress', requestClose);
		return () => subscription.remove();
	}, [requestClose, visible]);
	return (
		<WebModal visible={visible} onRequestClose={requestClose} {...props} {...ownClicks}>
			<Cover />
			{/* Without the reset, a list in the dialog would count as nested in the list from which the dialog
			   was opened. */}
			<VirtualizedListContextResetter>{children}</VirtualizedListContextResetter>
		</WebModal>
	);
}

/**
 * Keeps the focus of the window below. It is rendered inside the dialog, so that it is unmounted after the
 * dialog has given up its focus.
 */
function Cover() {
	useEffect(coverWindow, []);
	return null;
}
