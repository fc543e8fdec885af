import { createContext, useMemo, useRef } from 'react';
import type { ReactNode, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';

import { createSlotFill } from '../../composition/slot-fill';

type TouchHandler = () => void;

interface Overlay {
	/** Runs the handler when a finger next touches the screen; one handler at a time. */
	onHandleScreenTouch: (handler: TouchHandler | null) => void;
	view: RefObject<View | null>;
}

const slotFill = createSlotFill('Tooltip');

export const BubbleFill = slotFill.Fill;

export const OverlayContext = createContext<Overlay>({
	onHandleScreenTouch() {},
	view: { current: null },
});

/** The screen over which bubbles float; it stands around everything that may have one. */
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
				// Asked at every touch before the views beneath, which get it all the same.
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
