import { useScreenReaderState } from '@veltrane/compose';
import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useUploadOfBlock } from '../../media/uploads/upload-of-view';
import { leadToName } from '../../toolbar/announce-selected-block';
import { useSpokenPlace } from '../../toolbar/use-spoken-place';

interface SelectedNameProps {
	clientId: string;
	/** Otherwise something in it is: whoever writes there hears in what. */
	isSelected: boolean;
}

/**
 * Names the selected block, and each around it, for a screen reader, which finds in there only what can be edited,
 * and in some blocks nothing. It hears where the block is moved to.
 */
export function SelectedName(props: SelectedNameProps): ReactNode {
	const isScreenReaderOn = useScreenReaderState();
	return isScreenReaderOn && <Name {...props} />;
}

function Name({ clientId, isSelected }: SelectedNameProps): ReactNode {
	const element = useRef<View>(null);
	const label = useSpokenPlace(clientId);
	const isBusy = useUploadOfBlock(clientId) === 'uploading';

	useEffect(() => {
		if (isSelected) leadToName(element);
	}, [isSelected]);

	return (
		<View
			ref={element}
			accessible
			accessibilityLabel={label}
			aria-selected={isSelected}
			aria-busy={isBusy}
			pointerEvents="none"
			style={StyleSheet.absoluteFill}
		/>
	);
}
