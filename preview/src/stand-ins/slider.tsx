import type { SliderProps } from '@react-native-community/slider';
import { useRef, useState, type CSSProperties } from 'react';
import { Platform, StyleSheet } from 'react-native';

import './slider.css';

/** `@react-native-community/slider` as the browser's own control, in the phone's looks. */
export default function Slider({
	value: givenValue = 0,
	minimumValue = 0,
	maximumValue = 1,
	step = 0,
	inverted,
	disabled,
	minimumTrackTintColor = '#007aff',
	maximumTrackTintColor = '#8888',
	thumbTintColor = '#fff',
	onSlidingStart,
	onValueChange,
	onSlidingComplete,
	style,
	testID,
	accessibilityLabel,
}: SliderProps) {
	const isHeld = useRef(false);
	// It stands where it was left, until it is told another value than the one before.
	const [{ given, value }, setState] = useState({ given: givenValue, value: givenValue });
	if (given !== givenValue) {
		setState({ given: givenValue, value: givenValue });
	}
	const filled = (value - minimumValue) / (maximumValue - minimumValue || 1);
	const colors = {
		'--filled': `${100 * Math.min(Math.max(filled, 0), 1)}%`,
		'--filled-color': minimumTrackTintColor,
		'--track-color': maximumTrackTintColor,
		'--thumb-color': thumbTintColor,
	};
	const letGo = ({ currentTarget }: { currentTarget: HTMLInputElement }) => {
		isHeld.current = false;
		onSlidingComplete?.(currentTarget.valueAsNumber);
	};
	return (
		<input
			type="range"
			data-testid={testID}
			aria-label={accessibilityLabel}
			className={`phone-slider phone-slider--${Platform.OS}`}
			style={{
				...(StyleSheet.flatten(style) as CSSProperties),
				...colors,
				...(inverted && { transform: 'scaleX(-1)' }),
			}}
			min={minimumValue}
			max={maximumValue}
			step={step || 'any'}
			value={value}
			disabled={disabled}
			onPointerDown={() => {
				isHeld.current = true;
				onSlidingStart?.(value);
			}}
			onPointerUp={letGo}
			onPointerCancel={letGo}
			onChange={(event) => {
				const position = event.currentTarget.valueAsNumber;
				setState({ given, value: position });
				onValueChange?.(position);
				if (!isHeld.current) {
					// By a key, which has no end to wait for.
					letGo(event);
				}
			}}
		/>
	);
}
