import { useEvent } from '@veltrane/compose';
import { useEffect } from 'react';
import {
	BackHandler,
	Modal as WebModal,
	type ModalProps,
	type NativeSyntheticEvent,
} from 'react-native-web';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

import { coverWindow } from './windows';

const noEvent = {} as NativeSyntheticEvent<null>;

/** Over everything else, so that the phone's back button is its own. */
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
		<WebModal visible={visible} onRequestClose={requestClose} {...props}>
			<Cover />
			{/* A list in here is none inside the list that the dialog was opened from. */}
			<VirtualizedListContextResetter>{children}</VirtualizedListContextResetter>
		</WebModal>
	);
}

/** Inside the dialog, so that it goes after the dialog has given up the focus. */
function Cover() {
	useEffect(coverWindow, []);
	return null;
}
