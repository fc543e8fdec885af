import { useEvent } from '@veltrane/compose';
import { useEffect, useRef } from 'react';
import {
	BackHandler,
	Modal as WebModal,
	type ModalProps,
	type NativeSyntheticEvent,
} from 'react-native-web';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

import { coverWindow, keepFocus } from './windows';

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
	const mark = useRef<HTMLSpanElement>(null);
	useEffect(coverWindow, []);
	useEffect(() => keepFocus(mark.current!.closest('[aria-modal]')!), []);
	return <span ref={mark} hidden />;
}
