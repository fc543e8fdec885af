import { useMergeRefs } from '@veltrane/compose';
import { cloneElement, useCallback, useContext, useEffect, useRef, useState } from 'react';
import type { ReactElement, Ref } from 'react';
import { I18nManager, Keyboard, Platform } from 'react-native';
import type { View } from 'react-native';

import { Bubble } from './bubble';
import { BubbleFill, OverlayContext, TooltipOverlay } from './overlay';
import type { Frame } from './placement';

export type TooltipPosition = 'top' | 'top left' | 'top center' | 'top right';

interface AnchorProps {
	ref?: Ref<View>;
	onLayout?: () => void;
}

export interface TooltipProps {
	/** The view at which the bubble points. */
	children: ReactElement;
	text?: string;
	position?: TooltipPosition;
	/**
	 * Whether the tooltip is shown. Only the initial value counts: a tooltip that has disappeared doesn't
	 * return.
	 */
	visible?: boolean;
}

/** Explains its child in a bubble above it, until the user touches the screen. */
export function Tooltip({ visible = false, ...props }: TooltipProps) {
	const [isShownOnce] = useState(visible);
	// Nearly all tooltips are invisible from the start, and cost no more than their child.
	return isShownOnce ? <ShownTooltip {...props} /> : props.children;
}

/** The layer that shows the bubbles. The editor's root view wraps everything in it. */
Tooltip.Slot = TooltipOverlay;

function ShownTooltip({ children, text, position = 'top' }: Omit<TooltipProps, 'visible'>) {
	const [phase, setPhase] = useState<'visible' | 'hiding' | 'gone'>('visible');
	const { onHandleScreenTouch, view } = useContext(OverlayContext);
	const [frame, setFrame] = useState<Frame>({ start: 0, y: 0, width: 0, height: 0 });
	const anchor = useRef<View>(null);
	const child = children as ReactElement<AnchorProps>;
	const ref = useMergeRefs([child.props.ref, anchor]);
	const isVisible = phase === 'visible';

	const measure = useCallback(() => {
		requestAnimationFrame(() => {
			const screen = view.current;
			if (screen) {
				anchor.current?.measureLayout(screen, (x, y, width, height) => {
					const start = I18nManager.isRTL ? screen.offsetWidth - x - width : x;
					setFrame({ start, y, width, height });
				});
			}
		});
	}, [view]);

	useEffect(() => {
		if (!isVisible) {
			return;
		}
		const hide = () => setPhase('hiding');
		onHandleScreenTouch(hide);
		const hideEvent = Platform.OS === 'android' ? 'keyboardDidHide' : 'keyboardWillHide';
		const subscriptions = [
			Keyboard.addListener('keyboardDidShow', measure),
			Keyboard.addListener('keyboardDidChangeFrame', measure),
			Keyboard.addListener(hideEvent, hide),
		];
		return () => {
			onHandleScreenTouch(null);
			subscriptions.forEach((subscription) => subscription.remove());
		};
	}, [isVisible, measure, onHandleScreenTouch]);

	return (
		<>
			{cloneElement(child, { ref, onLayout: measure })}
			{phase !== 'gone' && (
				<BubbleFill>
					<Bubble
						text={text}
						anchor={frame}
						runsOn={position.endsWith('right')}
						isVisible={isVisible}
						onHidden={() => setPhase('gone')}
					/>
				</BubbleFill>
			)}
		</>
	);
}
