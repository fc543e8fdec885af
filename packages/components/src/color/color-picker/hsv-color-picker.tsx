import { __ } from '@veltrane/i18n';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { AdjustableRow } from '../../controls/adjustable-row';
import { DragArea } from '../../basics/drag-area';
import type { AreaPoint } from '../../basics/drag-area';
import { Gradient } from '../gradient';
import { spacing, TOUCH_TARGET } from '../../style';
import { toHex } from './hsv-color';
import type { HsvColor } from './hsv-color';

type Change = (change: Partial<HsvColor>) => void;

export interface HsvColorPickerProps {
	containerStyle?: StyleProp<ViewStyle>;
	/** The colour of the pad's knob. */
	currentColor?: string;

	satValPickerContainerStyle?: StyleProp<ViewStyle>;
	satValPickerBorderRadius?: number;
	satValPickerSize?: { width: number; height: number };
	/** The size of the pad's knob. */
	satValPickerSliderSize?: number;
	satValPickerHue?: number;
	satValPickerSaturation?: number;
	satValPickerValue?: number;
	onSatValPickerDragStart?: () => void;
	onSatValPickerDragMove?: Change;
	onSatValPickerDragEnd?: () => void;
	/** Called instead of `onSatValPickerDragEnd` if the system cancels the drag. */
	onSatValPickerDragTerminate?: () => void;
	/** Called at a tap on the pad, and at each step that a screen reader makes. */
	onSatValPickerPress?: Change;

	huePickerContainerStyle?: StyleProp<ViewStyle>;
	huePickerBorderRadius?: number;
	huePickerHue?: number;
	huePickerBarWidth?: number;
	huePickerBarHeight?: number;
	huePickerSliderSize?: number;
	onHuePickerDragStart?: () => void;
	onHuePickerDragMove?: Change;
	onHuePickerDragEnd?: () => void;
	onHuePickerDragTerminate?: () => void;
	onHuePickerPress?: Change;
}

/** A pad that sets the saturation and value of a colour, above a bar that sets its hue. */
export const HsvColorPicker = (props: HsvColorPickerProps) => (
	<View testID="hsv-color-picker" style={[styles.controls, props.containerStyle]}>
		<SaturationPad {...props} />
		<HueBar {...props} />
	</View>
);

const useUsualWidth = () => useWindowDimensions().width - 2 * spacing.large;

function SaturationPad({
	currentColor,
	satValPickerContainerStyle,
	satValPickerBorderRadius: borderRadius = 0,
	satValPickerSize,
	satValPickerSliderSize = 24,
	satValPickerHue: hue = 0,
	satValPickerSaturation: saturation = 1,
	satValPickerValue: value = 1,
	onSatValPickerDragStart,
	onSatValPickerDragMove,
	onSatValPickerDragEnd,
	onSatValPickerDragTerminate,
	onSatValPickerPress,
}: HsvColorPickerProps) {
	const usualWidth = useUsualWidth();
	const { width, height } = satValPickerSize ?? { width: usualWidth, height: 200 };
	const toChange = ({ x, y }: AreaPoint) => ({ saturation: x, value: 1 - y });
	const scales = [
		['saturation', __('Saturation'), saturation],
		['value', __('Brightness'), value],
	] as const;
	return (
		<DragArea
			width={width}
			height={height}
			style={satValPickerContainerStyle}
			point={{ x: saturation, y: 1 - value }}
			onDragStart={onSatValPickerDragStart}
			onDragMove={(point) => onSatValPickerDragMove?.(toChange(point))}
			onDragEnd={onSatValPickerDragEnd}
			onDragTerminate={onSatValPickerDragTerminate}
			onPress={(point) => onSatValPickerPress?.(toChange(point))}
			knobSize={satValPickerSliderSize}
			knobStyle={[styles.knob, { backgroundColor: currentColor }]}
		>
			<View
				style={[
					styles.clipping,
					{ borderRadius, backgroundColor: toHex({ hue, saturation: 1, value: 1 }) },
				]}
			>
				<Gradient gradientValue={PALER} style={StyleSheet.absoluteFill} />
				<Gradient gradientValue={DARKER} style={StyleSheet.absoluteFill} />
				{scales.map(([name, label, share]) => (
					<AdjustableRow
						key={name}
						label={label}
						value={Math.round(share * 100)}
						unitLabel="%"
						onIncrement={() => onSatValPickerPress?.({ [name]: Math.min(1, share + 0.05) })}
						onDecrement={() => onSatValPickerPress?.({ [name]: Math.max(0, share - 0.05) })}
					>
						<View style={{ height: height / scales.length }} />
					</AdjustableRow>
				))}
			</View>
		</DragArea>
	);
}

const PALER = 'linear-gradient(90deg, #fff, #fff0)';
const DARKER = 'linear-gradient(0deg, #000, #0000)';

function HueBar({
	huePickerContainerStyle,
	huePickerBorderRadius: borderRadius = 0,
	huePickerHue: hue = 0,
	huePickerBarWidth,
	huePickerBarHeight: height = 12,
	huePickerSliderSize = 24,
	onHuePickerDragStart,
	onHuePickerDragMove,
	onHuePickerDragEnd,
	onHuePickerDragTerminate,
	onHuePickerPress,
}: HsvColorPickerProps) {
	const usualWidth = useUsualWidth();
	// The area that responds to touch is higher than the visible bar.
	const touchHeight = Math.max(height, TOUCH_TARGET);
	return (
		<AdjustableRow
			label={__('Hue')}
			value={Math.round(hue)}
			unitLabel="°"
			onIncrement={() => onHuePickerPress?.({ hue: Math.min(360, hue + 5) })}
			onDecrement={() => onHuePickerPress?.({ hue: Math.max(0, hue - 5) })}
		>
			<DragArea
				isHorizontal
				width={huePickerBarWidth ?? usualWidth}
				height={touchHeight}
				style={huePickerContainerStyle}
				point={{ x: hue / 360, y: 0.5 }}
				onDragStart={onHuePickerDragStart}
				onDragMove={({ x }) => onHuePickerDragMove?.({ hue: x * 360 })}
				onDragEnd={onHuePickerDragEnd}
				onDragTerminate={onHuePickerDragTerminate}
				onPress={({ x }) => onHuePickerPress?.({ hue: x * 360 })}
				knobSize={huePickerSliderSize}
				knobStyle={[styles.knob, styles.hueKnob]}
			>
				<Gradient
					gradientValue={RAINBOW}
					style={[
						styles.clipping,
						{ height, borderRadius, marginVertical: (touchHeight - height) / 2 },
					]}
				/>
			</DragArea>
		</AdjustableRow>
	);
}

const RAINBOW = 'linear-gradient(90deg, #f00, #ff0, #0f0, #0ff, #00f, #f0f, #f00)';

const styles = StyleSheet.create({
	controls: { alignItems: 'center' },
	clipping: { overflow: 'hidden' },
	knob: {
		borderWidth: 2,
		borderColor: '#fff',
		boxShadow: '0 1px 6px rgba(0, 0, 0, 0.5)',
	},
	hueKnob: { backgroundColor: '#fff' },
});
