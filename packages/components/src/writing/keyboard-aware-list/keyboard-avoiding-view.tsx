import { useMergeRefs } from '@veltrane/compose';
import { useLayoutEffect, useRef, useState } from 'react';
import type { Ref } from 'react';
import { Keyboard, LayoutAnimation, Platform, View } from 'react-native';
import type { KeyboardEvent, ViewProps } from 'react-native';

/** The property for measuring that a phone's views share with a browser's elements. */
type Measurable = Pick<Element, 'getBoundingClientRect'>;

interface KeyboardAvoidingViewProps extends ViewProps {
	ref?: Ref<View>;
}

/** A view whose content stays above the keyboard, wherever on the screen the view itself is. */
export function KeyboardAvoidingView({
	ref,
	style,
	onLayout,
	...props
}: KeyboardAvoidingViewProps) {
	const view = useRef<View>(null);
	const keyboardTop = useRef((Keyboard.isVisible() && Keyboard.metrics()?.screenY) || Infinity);
	const [covered, setCovered] = useState(0);

	const measure = () => {
		const { bottom } = (view.current as unknown as Measurable).getBoundingClientRect();
		setCovered(Math.max(0, Math.round(bottom - keyboardTop.current)));
	};

	// The keyboard may disappear while this view is unmounted. A layout effect removes the listeners before
	// that, because the view can't be measured any more.
	useLayoutEffect(() => {
		const follow = (top: number, { duration }: KeyboardEvent) => {
			keyboardTop.current = top;
			if (Platform.OS === 'ios' && duration) {
				LayoutAnimation.configureNext({ duration, update: { duration, type: 'keyboard' } });
			}
			measure();
		};
		const [show, hide] =
			Platform.OS === 'ios'
				? (['keyboardWillShow', 'keyboardWillHide'] as const)
				: (['keyboardDidShow', 'keyboardDidHide'] as const);
		const subscriptions = [
			// A keyboard that fades in instead of sliding reports a top of 0 when it disappears.
			Keyboard.addListener(show, (event) =>
				follow(event.endCoordinates.screenY || Infinity, event),
			),
			Keyboard.addListener(hide, (event) => follow(Infinity, event)),
		];
		return () => subscriptions.forEach((subscription) => subscription.remove());
	}, []);

	return (
		<View
			{...props}
			ref={useMergeRefs([ref, view])}
			style={[style, covered > 0 && { paddingBottom: covered }]}
			onLayout={(event) => {
				// Some phones shrink the view themselves to make room for the keyboard, so it is measured
				// again.
				measure();
				onLayout?.(event);
			}}
		/>
	);
}
