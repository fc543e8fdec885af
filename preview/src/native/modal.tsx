import { useEvent } from '@veltrane/compose';
import { useEffect } from 'react';
import {
	BackHandler,
	Modal as WebModal,
	type ModalProps,
	type NativeSyntheticEvent,
} from 'react-native-web';

const noEvent = {} as NativeSyntheticEvent<null>;

/** Over everything else, so that the phone's back button is its own. */
export function Modal({ visible = true, onRequestClose, ...props }: ModalProps) {
	const requestClose = useEvent(() => {
		onRequestClose?.(noEvent);
		return true;
	});
	useEffect(() => {
		if (!visible) return;
		const subscription = BackHandler.addEventListener('hardwareBackPress', requestClose);
		return () => subscription.remove();
	}, [requestClose, visible]);
	return <WebModal visible={visible} onRequestClose={requestClose} {...props} />;
}
