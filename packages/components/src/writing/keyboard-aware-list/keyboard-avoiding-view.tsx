import { useMergeRefs } from '@veltrane/compose';
import { useLayoutEffect, useRef, useState } from 'react';
import type { Ref } from 'react';
import { Keyboard, LayoutAnimation, Platform, View } from 'react-native';
import type { KeyboardEvent, ViewProps } from 'react-native';

/** What a view, like an element of a browser, tells of its place on the screen. */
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

	// The keyboard goes as the view does: by then nobody may listen, since there is nothing to measure.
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
			// A keyboard that fades in instead of sliding reports a top of 0 when it goes.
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
				// Some phones make room for the keyboard themselves.
				measure();
				onLayout?.(event);
			}}
		/>
	);
}
