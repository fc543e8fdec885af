/*
 * Edits a radius either with one field and a slider or with four corner fields, and a button
 * switches between the two. The component keeps just the mode and the units chosen for empty
 * fields; the radius belongs to the caller and returns through `values`. Linked edits send a
 * single length to `onChange`, unlinked ones an object with all corners.
 */
import {
	BaseControl,
	Button,
	type ButtonProps,
	RangeControl,
	Tooltip,
	__experimentalUnitControl as UnitControl,
	type UnitControlProps,
	__experimentalParseQuantityAndUnitFromRawValue as parseLength,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { link, linkOff } from '@veltrane/icons';
import { useState } from 'react';
import { onlyLength } from '../lengths';
import { FONT_UNITS, useUnits } from '../use-units';
import {
	CORNERS,
	type Radius,
	type SelectedUnits,
	forAllCorners,
	getAllUnit,
	getAllValue,
	getSelectedUnits,
	hasDefinedValues,
	hasMixedValues,
} from './radius';

/**
 * The maximum of the slider in each unit. A unit without an entry, such as '%', leaves `max`
 * undefined.
 */
const SLIDER_ENDS: Readonly<Record<string, number>> = { px: 100, em: 20, rem: 20 };

interface BorderRadiusControlProps {
	values?: Radius;
	onChange: (radius: Radius | undefined) => void;
}

interface InputProps
	extends BorderRadiusControlProps, Pick<UnitControlProps, 'className' | 'min' | 'units'> {
	selectedUnits: SelectedUnits;
	setSelectedUnits: (units: SelectedUnits) => void;
}

/**
 * Both tests are needed: a radius without values has no common length and so counts as mixed, but
 * it should look empty and linked.
 */
const isMixed = (values: Radius | undefined) => hasDefinedValues(values) && hasMixedValues(values);

/**
 * For mixed corners the field shows a placeholder and gets a bare unit such as 'px' as its value.
 * A length entered here is sent as one string and so replaces all corners.
 */
const BorderRadiusAllInput = ({
	values,
	onChange,
	selectedUnits,
	setSelectedUnits,
	...props
}: InputProps) => (
	<UnitControl
		{...props}
		aria-label={__('Border radius')}
		placeholder={isMixed(values) ? __('Mixed') : undefined}
		disableUnits={isMixed(values)}
		value={getAllValue(values) || getAllUnit(selectedUnits)}
		onChange={(text) => onChange(onlyLength(text))}
		onUnitChange={(unit) => setSelectedUnits(forAllCorners(unit))}
	/>
);

function BorderRadiusCornerInputs({
	values,
	onChange,
	selectedUnits,
	setSelectedUnits,
	...props
}: InputProps) {
	// Spreads a single length over the corners, so that an edit keeps the other three. If '4px' is
	// given and the top left becomes '8px', the others are sent as '4px'.
	const corners = typeof values === 'object' ? values : forAllCorners(values);
	const labels = {
		topLeft: __('Top left'),
		topRight: __('Top right'),
		bottomLeft: __('Bottom left'),
		bottomRight: __('Bottom right'),
	};
	// An empty corner falls back to the unit chosen for it, then to `flat`, the unit of a radius
	// that began as one length.
	return (
		<div className="components-border-radius-control__input-controls-wrapper">
			{CORNERS.map((corner) => (
				<div key={corner} className="components-border-radius-control__tooltip-wrapper">
					<Tooltip text={labels[corner]} placement="top">
						<UnitControl
							{...props}
							aria-label={labels[corner]}
							value={corners[corner] ?? selectedUnits[corner] ?? selectedUnits.flat}
							onChange={(text) => onChange({ ...corners, [corner]: onlyLength(text) })}
							onUnitChange={(unit) => setSelectedUnits({ ...selectedUnits, [corner]: unit })}
						/>
					</Tooltip>
				</div>
			))}
		</div>
	);
}

/**
 * The icon shows the present state, while the label names what a click does.
 */
const BorderRadiusLinkedButton = ({ isLinked, ...props }: ButtonProps & { isLinked: boolean }) => (
	<Button
		{...props}
		className="component-border-radius-control__linked-button"
		size="small"
		icon={isLinked ? link : linkOff}
		iconSize={24}
		label={isLinked ? __('Unlink radii') : __('Link radii')}
	/>
);

/** The control for the radius of a box's corners: one length for all corners, or one for each. */
export function BorderRadiusControl({ values, onChange }: BorderRadiusControlProps) {
	// `values` matters on the first render only. Corners that become equal while the user types
	// therefore don't collapse into one field.
	const [isLinked, setIsLinked] = useState(!isMixed(values));
	const [selectedUnits, setSelectedUnits] = useState(() => getSelectedUnits(values));
	const units = useUnits(FONT_UNITS);
	// The unit of the value takes precedence over the selected one, as an undo may restore a length in
	// another unit.
	const [quantity, unit = getAllUnit(selectedUnits)] = parseLength(getAllValue(values));
	// Both modes share these props. The minimum is 0 because CSS allows no negative radius.
	const input = { values, onChange, selectedUnits, setSelectedUnits, units, min: 0 };
	// Switching the mode changes no value; the radius stays as it is until the next edit. The
	// slider yields a plain number, so 12 is sent as '12px' if the unit is 'px'.
	return (
		<fieldset className="components-border-radius-control">
			<BaseControl.VisualLabel as="legend">{__('Radius')}</BaseControl.VisualLabel>
			<div className="components-border-radius-control__wrapper">
				{isLinked ? (
					<>
						<BorderRadiusAllInput
							{...input}
							className="components-border-radius-control__unit-control"
						/>
						<RangeControl
							label={__('Border radius')}
							hideLabelFromVision
							className="components-border-radius-control__range-control"
							withInputField={false}
							max={SLIDER_ENDS[unit]}
							step={units.find((each) => each.value === unit)?.step}
							value={quantity}
							onChange={(next) => onChange(next === undefined ? undefined : `${next}${unit}`)}
						/>
					</>
				) : (
					<BorderRadiusCornerInputs {...input} />
				)}
				<BorderRadiusLinkedButton isLinked={isLinked} onClick={() => setIsLinked(!isLinked)} />
			</div>
		</fieldset>
	);
}
