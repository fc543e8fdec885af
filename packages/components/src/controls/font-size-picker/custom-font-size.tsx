import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

import {
	convertUnitToMobile,
	parseQuantityAndUnitFromRawValue,
	useCustomUnits,
} from '../../css/css-units';
import { toFixed } from '../range-cell';
import { UnitControl } from '../unit-control';

interface CustomFontSizeProps {
	value?: string;
	/** The value in pixels for this window, such as "16px". */
	pixels?: string;
	onChange: (value?: string) => void;
}

interface Length {
	quantity: number;
	unit: string;
}

const UNITS = ['px', 'em', 'rem', 'vw', 'vh'];

/** Edits a font size in any unit, starting with the size that the text has already. */
export function CustomFontSize({ value, pixels = '16px', onChange }: CustomFontSizeProps) {
	const window = useWindowDimensions();
	const units = useCustomUnits({ availableUnits: UNITS });
	// Keeps showing what the user typed, even if it counts as no size, such as the 0 at the beginning of
	// "0.9".
	const [last, setLast] = useState<{ length: Length; value?: string }>();

	const read = (): Length => {
		const [quantity, unit] = parseQuantityAndUnitFromRawValue(value, units);
		return quantity !== undefined && unit !== undefined
			? { quantity, unit }
			: { quantity: parseFloat(pixels), unit: 'px' };
	};
	const { quantity, unit } = last && last.value === value ? last.length : read();

	const change = (length: Length, next: string | undefined) => {
		setLast({ length, value: next });
		if (next !== value) {
			onChange(next);
		}
	};
	const inPoints = (other: string) => convertUnitToMobile(window, undefined, 100, other)!;
	const changeUnit = (next: string) => {
		const decimals = next === 'px' ? 0 : 2;
		const length = {
			quantity: toFixed((quantity * inPoints(unit)) / inPoints(next), decimals),
			unit: next,
		};
		change(length, value && toText(length));
	};

	return (
		<UnitControl
			label={__('Custom')}
			min={0}
			max={200}
			value={quantity}
			unit={unit}
			units={units}
			onChange={(next) => {
				const length = { quantity: next, unit };
				change(length, toText(length));
			}}
			onUnitChange={changeUnit}
			separatorType="none"
		/>
	);
}

const toText = ({ quantity, unit }: Length) => (quantity ? `${quantity}${unit}` : undefined);
