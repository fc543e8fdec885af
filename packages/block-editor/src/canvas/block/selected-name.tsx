import { useScreenReaderState } from '@veltrane/compose';
import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useUploadOfBlock } from '../../media/uploads/upload-of-view';
import { leadToName } from '../../toolbar/announce-selected-block';
import { useSpokenPlace } from '../../toolbar/use-spoken-place';

interface SelectedNameProps {
	clientId: string;
	/** Whether the block itself is selected, and not a block inside it. */
	isSelected: boolean;
}

/**
 * Tells screen readers the name of the selected block and of each container around it. Without this, they
 * would find only the editable parts of the block, and in some blocks nothing. When the block is moved, its
 * new position is announced.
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
