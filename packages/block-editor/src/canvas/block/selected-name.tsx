import { afterAllSheets } from '@veltrane/components';
import { useScreenReaderState } from '@veltrane/compose';
import { getReceiver } from '@veltrane/host/marquet';
import { type ReactNode, useEffect, useRef } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { useSpokenPlace } from '../../toolbar/use-spoken-place';

/**
 * Names the selected block for a screen reader, which finds in there only what can be edited, and in some blocks
 * nothing. Its focus comes here unless a text has the keyboard, and it hears where the block is moved to.
 */
export function SelectedName({ clientId }: { clientId: string }): ReactNode {
	const isScreenReaderOn = useScreenReaderState();
	return isScreenReaderOn && <Name clientId={clientId} />;
}

function Name({ clientId }: { clientId: string }): ReactNode {
	const element = useRef<View>(null);
	const label = useSpokenPlace(clientId);

	useEffect(() => {
		afterAllSheets(() => {
			if (element.current && !getReceiver()) {
				AccessibilityInfo.sendAccessibilityEvent(element.current, 'focus');
			}
		});
	}, []);

	return (
		<View
			ref={element}
			accessible
			accessibilityLabel={label}
			aria-selected
			pointerEvents="none"
			style={StyleSheet.absoluteFill}
		/>
	);
}
