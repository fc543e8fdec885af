import { createContext, useMemo, useRef } from 'react';
import type { ReactNode, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';

import { createSlotFill } from '../../composition/slot-fill';

type TouchHandler = () => void;

interface Overlay {
	/** Sets the handler that runs at the next touch of the screen. There is only one handler at a time. */
	onHandleScreenTouch: (handler: TouchHandler | null) => void;
	view: RefObject<View | null>;
}

const slotFill = createSlotFill('Tooltip');

export const BubbleFill = slotFill.Fill;

export const OverlayContext = createContext<Overlay>({
	onHandleScreenTouch() {},
	view: { current: null },
});

/** The layer that shows the bubbles of tooltips. It surrounds all views that may have a tooltip. */
export function TooltipOverlay({ children, ...slotProps }: { children?: ReactNode }) {
	const view = useRef<View>(null);
	const handler = useRef<TouchHandler>(null);
	const overlay = useMemo<Overlay>(
		() => ({
			view,
			onHandleScreenTouch(next) {
				handler.current = next;
			},
		}),
		[],
	);
	return (
		<OverlayContext value={overlay}>
			<View
				ref={view}
				style={[StyleSheet.absoluteFill, styles.overlay]}
				testID="tooltip-overlay"
				// Called at every touch before the views beneath, which still receive the touch.
				onStartShouldSetResponderCapture={() => {
					handler.current?.();
					handler.current = null;
					return false;
				}}
			>
				{children}
				<slotFill.Slot {...slotProps} />
			</View>
		</OverlayContext>
	);
}

const styles = StyleSheet.create({
	overlay: { pointerEvents: 'box-none' },
});
