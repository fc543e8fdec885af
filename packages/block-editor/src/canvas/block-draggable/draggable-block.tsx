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
	/**
	 * Whether the block's frame has a label for the whole block. Android would then read out the views inside
	 * as well, unless they are hidden from screen readers.
	 */
	isSpokenFor: boolean;
	children?: ReactNode;
}

const LONG_PRESS = Platform.OS === 'ios' ? 450 : 500;

/** The content of a block. A long press there drags the top-level block that contains it. */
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

/**
 * Starts the drag after a long press. This is a component of its own, so that the block's content doesn't
 * render again whenever a text field gains or loses the keyboard.
 */
function PressToDrag({ enabled, isSelected, ...props }: PressToDragProps): ReactNode {
	// While the user writes in the block, a long press selects text instead. `getReceiver` also counts a text
	// field that the keyboard is about to move to.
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
