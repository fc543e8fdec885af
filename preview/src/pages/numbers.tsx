import {
	__experimentalUseCustomUnits as useCustomUnits,
	BottomSheet,
	RangeControl,
	SlotFillProvider,
	UnitControl,
} from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import { columns } from '@veltrane/icons';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

const { RangeCell } = BottomSheet;

/** Rows for entering numbers: sliders, steppers, and lengths with their units. */
export default function Numbers() {
	const styles = useStyles();
	const [number, setNumber] = useState(3);
	const [height, setHeight] = useState(430);
	const [unit, setUnit] = useState('px');
	const [lineHeight, setLineHeight] = useState(1.5);
	const units = useCustomUnits({ availableUnits: ['px', 'em', '%', 'vh'] });
	return (
		<SlotFillProvider>
			<ScrollView contentContainerStyle={styles.page}>
				<RangeControl
					label="Number of items"
					value={number}
					min={1}
					max={20}
					onChange={setNumber}
				/>
				<RangeControl label="Not for you" value={4} onChange={setNumber} disabled />
				<RangeCell
					label="With a preview"
					help="And a help text."
					value={number}
					maximumValue={20}
					onChange={setNumber}
					preview={<View style={[styles.preview, { height: 4 + number }]} />}
				/>
				<RangeCell
					label="Only slid"
					value={number}
					maximumValue={20}
					onChange={setNumber}
					shouldDisplayTextInput={false}
				/>
				<RangeControl
					type="stepper"
					label="Columns"
					value={number}
					min={1}
					max={8}
					onChange={setNumber}
				/>
				<RangeControl type="stepper" label="Locked" value={2} onChange={setNumber} disabled />
				<UnitControl
					label="Minimum height"
					icon={columns}
					min={0}
					max={unit === '%' ? 100 : 1000}
					value={height}
					onChange={setHeight}
					unit={unit}
					units={units}
					onUnitChange={setUnit}
				/>
				<UnitControl
					label="Width"
					min={0}
					max={100}
					value={number}
					onChange={setNumber}
					unit="%"
					preview={<View style={[styles.preview, { height: 4 + number }]} />}
				/>
				<UnitControl
					label="Line height"
					min={1}
					max={5}
					step={0.01}
					value={lineHeight}
					onChange={setLineHeight}
					units={false}
				/>
			</ScrollView>
		</SlotFillProvider>
	);
}

const useStyles = createStyles((colors) => ({
	page: { padding: spacing.large, maxWidth: 580, backgroundColor: colors.surface },
	preview: { width: 24, backgroundColor: colors.accent },
}));
