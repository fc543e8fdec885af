import { __ } from '@veltrane/i18n';
import { StyleSheet, View } from 'react-native';

import { AdjustableRow } from '../../controls/adjustable-row';
import { DragArea } from '../../basics/drag-area';
import type { DragAreaProps } from '../../basics/drag-area';
import { Gradient } from '../gradient';
import { radius, TOUCH_TARGET } from '../../style';
import { toHex } from './hsv-color';
import type { HsvColor } from './hsv-color';

interface HsvColorPickerProps extends Pick<DragAreaProps, 'onDragStart' | 'onDragEnd'> {
	width: number;
	color: HsvColor;
	/** Called with what a drag has changed. */
	onDragMove: (change: Partial<HsvColor>) => void;
	/** Called with what a tap, or a step of the screen reader, has changed. */
	onPress: (change: Partial<HsvColor>) => void;
}

/** A pad for the saturation and the value of a colour, and under it a bar for its hue. */
export const HsvColorPicker = (props: HsvColorPickerProps) => (
	<View testID="hsv-color-picker" style={styles.controls}>
		<SaturationPad {...props} />
		<HueBar {...props} />
	</View>
);

const PAD_HEIGHT = 200;

function SaturationPad({ width, color, onDragMove, onPress, ...dragProps }: HsvColorPickerProps) {
	const toChange = ({ x, y }: { x: number; y: number }) => ({ saturation: x, value: 1 - y });
	const scales = [
		['saturation', __('Saturation')],
		['value', __('Brightness')],
	] as const;
	return (
		<DragArea
			{...dragProps}
			width={width}
			height={PAD_HEIGHT}
			point={{ x: color.saturation, y: 1 - color.value }}
			onDragMove={(point) => onDragMove(toChange(point))}
			onPress={(point) => onPress(toChange(point))}
			knobSize={32}
			knobStyle={[styles.knob, { backgroundColor: toHex(color) }]}
		>
			<View
				style={[
					styles.pad,
					{ backgroundColor: toHex({ hue: color.hue, saturation: 1, value: 1 }) },
				]}
			>
				<Gradient gradientValue={PALER} style={StyleSheet.absoluteFill} />
				<Gradient gradientValue={DARKER} style={StyleSheet.absoluteFill} />
				{scales.map(([name, label]) => (
					<AdjustableRow
						key={name}
						label={label}
						value={Math.round(color[name] * 100)}
						unitLabel="%"
						onIncrement={() => onPress({ [name]: Math.min(1, color[name] + 0.05) })}
						onDecrement={() => onPress({ [name]: Math.max(0, color[name] - 0.05) })}
					>
						<View style={styles.scale} />
					</AdjustableRow>
				))}
			</View>
		</DragArea>
	);
}

const PALER = 'linear-gradient(90deg, #fff, #fff0)';
const DARKER = 'linear-gradient(0deg, #000, #0000)';

function HueBar({ width, color, onDragMove, onPress, ...dragProps }: HsvColorPickerProps) {
	const { hue } = color;
	return (
		<AdjustableRow
			label={__('Hue')}
			value={Math.round(hue)}
			unitLabel="°"
			onIncrement={() => onPress({ hue: Math.min(360, hue + 5) })}
			onDecrement={() => onPress({ hue: Math.max(0, hue - 5) })}
		>
			<DragArea
				{...dragProps}
				isHorizontal
				width={width}
				height={TOUCH_TARGET}
				point={{ x: hue / 360, y: 0.5 }}
				onDragMove={({ x }) => onDragMove({ hue: x * 360 })}
				onPress={({ x }) => onPress({ hue: x * 360 })}
				knobSize={24}
				knobStyle={[styles.knob, styles.hueKnob]}
			>
				<Gradient gradientValue={RAINBOW} style={styles.bar} />
			</DragArea>
		</AdjustableRow>
	);
}

const RAINBOW = 'linear-gradient(90deg, #f00, #ff0, #0f0, #0ff, #00f, #f0f, #f00)';
const BAR_HEIGHT = 8;

const styles = StyleSheet.create({
	controls: { alignItems: 'center' },
	pad: { borderRadius: radius.medium, overflow: 'hidden' },
	scale: { height: PAD_HEIGHT / 2 },
	bar: {
		height: BAR_HEIGHT,
		marginVertical: (TOUCH_TARGET - BAR_HEIGHT) / 2,
		borderRadius: radius.medium,
		overflow: 'hidden',
	},
	knob: {
		borderWidth: 2,
		borderColor: '#fff',
		boxShadow: '0 1px 6px rgba(0, 0, 0, 0.5)',
	},
	hueKnob: { backgroundColor: '#fff' },
});
