import { DraggableTrigger } from '@veltrane/components';
import { useScreenReaderState } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { blurFocusedInput, followKeyboard, getReceiver } from '@veltrane/host/marquet';
import { type ReactNode, useSyncExternalStore } from 'react';
import { Platform } from 'react-native';
import Animated from 'react-native-reanimated';
import { store } from '../../store';

interface DraggableBlockProps {
	clientId: string;
	enabled: boolean;
	isSelected: boolean;
	/** Whether its frame speaks for all of it. On Android each thing inside would be heard again. */
	isSpokenFor: boolean;
	children?: ReactNode;
}

const LONG_PRESS = Platform.OS === 'ios' ? 450 : 500;

/** The content of a block: a long press there drags the block of the post that it belongs to. */
export function DraggableBlock({
	clientId,
	enabled,
	isSelected,
	isSpokenFor,
	children,
}: DraggableBlockProps): ReactNode {
	const { isMovable, isDragged, topLevelId } = useSelect(
		(select) => {
			const selectors = select(store);
			const parent = selectors.getBlockRootClientId(clientId);
			return {
				isMovable: !parent || selectors.getTemplateLock(parent) !== 'all',
				isDragged: selectors.isBlockBeingDragged(clientId),
				topLevelId: selectors.getBlockHierarchyRootClientId(clientId),
			};
		},
		[clientId],
	);
	const isScreenReaderOn = useScreenReaderState();
	return (
		<PressToDrag
			id={topLevelId}
			enabled={enabled && isMovable && !isScreenReaderOn}
			isSelected={isSelected}
		>
			<Animated.View
				importantForAccessibility={isSpokenFor ? 'no-hide-descendants' : 'auto'}
				style={[styles.content, isDragged && styles.dragged]}
			>
				{children}
			</Animated.View>
		</PressToDrag>
	);
}

interface PressToDragProps {
	id: string;
	enabled: boolean;
	isSelected: boolean;
	children: ReactNode;
}

/** Apart from the content, which needn't be drawn again whenever a text there gets the keyboard or loses it. */
function PressToDrag({ enabled, isSelected, ...props }: PressToDragProps): ReactNode {
	// There a long press selects text. On its way from one text to the next, the keyboard stays.
	const isWrittenIn = useSyncExternalStore(
		followKeyboard,
		() => isSelected && Boolean(getReceiver()),
	);
	return (
		<DraggableTrigger
			{...props}
			enabled={enabled && !isWrittenIn}
			minDuration={LONG_PRESS}
			onLongPress={blurFocusedInput}
			testID="draggable-trigger-content"
		/>
	);
}

const styles = {
	content: {
		flex: 1,
		transitionProperty: 'opacity',
		transitionDuration: 350,
		transitionDelay: 250,
	},
	dragged: { opacity: 0.4, transitionDelay: 0 },
} as const;
