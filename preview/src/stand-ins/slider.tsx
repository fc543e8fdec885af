import type { SliderProps } from '@react-native-community/slider';
import { useRef, useState, type CSSProperties } from 'react';
import { Platform, StyleSheet } from 'react-native';

import './slider.css';

/** Replaces `@react-native-community/slider` by the browser's range input, styled like a phone's. */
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
	// The slider keeps its position until the `value` property changes.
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
					// A key moved the slider, so no pointer event will end the change.
					letGo(event);
				}
			}}
		/>
	);
}
