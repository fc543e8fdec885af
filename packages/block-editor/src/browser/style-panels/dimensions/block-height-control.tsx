/*
 * Edits one height through two inputs that share a single string, such as "20px". The text field
 * passes on its own text, while the slider changes the number and puts the current unit behind it.
 */
import {
	BaseControl,
	Flex,
	RangeControl,
	__experimentalUnitControl as UnitControl,
	__experimentalParseQuantityAndUnitFromRawValue as parseLength,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { getSliderLimits } from '../lengths';
import { useUnits } from '../use-units';
import { convertHeight } from './height';

const UNITS = ['%', 'px', 'em', 'rem', 'vh', 'vw'];
const HEIGHT_SLIDER_LIMITS = { px: 1000, em: 50, rem: 50, other: 100 };

interface BlockHeightControlProps {
	label?: string;
	value?: string;
	/** Called with "" if the field is empty. */
	onChange: (height: string) => void;
}

/** A text field and a slider for a height. */
export function BlockHeightControl({
	label = __('Height'),
	value,
	onChange,
}: BlockHeightControlProps) {
	const units = useUnits(UNITS);
	// The slider needs a unit to build its string. If the value has none, that is the first
	// available unit, or px if the list of units is empty.
	const [quantity, unit = units[0]?.value ?? 'px'] = parseLength(value);
	// Reports nothing if the number can stay: 20px becomes 1.25em, but 80px to vh gives undefined.
	function changeUnit(to: string): void {
		const converted = convertHeight(value, to);
		if (converted) onChange(converted);
	}
	return (
		<fieldset className="block-editor-height-control">
			<BaseControl.VisualLabel as="legend">{label}</BaseControl.VisualLabel>
			<Flex gap={4}>
				<UnitControl
					label={label}
					hideLabelFromVision
					min={0}
					units={units}
					value={value}
					onChange={onChange}
					onUnitChange={changeUnit}
				/>
				<RangeControl
					{...getSliderLimits(unit, HEIGHT_SLIDER_LIMITS)}
					label={label}
					hideLabelFromVision
					withInputField={false}
					value={quantity}
					onChange={(next) => onChange(`${next}${unit}`)}
				/>
			</Flex>
		</fieldset>
	);
}
