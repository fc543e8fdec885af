import { __ } from '@veltrane/i18n';
import { separator as minus, plus } from '@veltrane/icons';
import { type ComponentProps, useState } from 'react';
import {
	CSS_UNITS,
	type CssUnit,
	type RawLength,
	getUnitsWithCurrentUnit,
	parseQuantityAndUnitFromRawValue,
} from '../../css/css-units';
import { Button } from '../basics/button';
import { BaseControl, type FieldProps, useField } from './base-control';
import { InputControl, type InputControlProps } from './text-fields';
import { useNumberDrag } from './use-number-drag';

export interface NumberControlProps extends Omit<
	InputControlProps,
	'value' | 'onChange' | 'min' | 'max' | 'step'
> {
	value?: number | string;
	/** Called with a number within the limits, or with undefined for an empty field. */
	onChange: (value: number | undefined) => void;
	min?: number;
	max?: number;
	step?: number;
	/** "custom" adds buttons that increase and decrease the number. */
	spinControls?: 'none' | 'custom';
	/** The number from which the buttons of `spinControls` start if the field is empty. */
	initialPosition?: number;
	/** The lowest number that can be reached by dragging, if lower numbers can only be typed. */
	dragMin?: number;
}

interface Draft {
	text: string;
	reported: number | undefined;
	/**
	 * The caller's `value`: at first the one from before the text was typed, and then the one that the caller
	 * has set in response to the text.
	 */
	known: number | undefined;
	isAnswered?: boolean;
}

/**
 * A field for a number. The typed text stays unchanged until the user leaves the field, because "1" may
 * become "12".
 */
export function NumberControl({
	value,
	onChange,
	min = -Infinity,
	max = Infinity,
	step = 1,
	spinControls,
	initialPosition = 0,
	dragMin = min,
	onBlur,
	suffix,
	...props
}: NumberControlProps) {
	const [draft, setDraft] = useState<Draft>();
	const current = value === undefined || value === '' ? undefined : Number(value);
	const clamp = (number: number) => Math.min(max, Math.max(min, number));
	function type(text: string): void {
		const reported = text === '' ? undefined : clamp(Number(text));
		setDraft({ text, reported, known: current });
		onChange(reported);
	}
	const start = current ?? initialPosition;
	const move = (from: number, steps: number) => clamp(Number((from + steps * step).toFixed(10)));
	const spin = (steps: number) => onChange(move(start, steps));
	const drag = useNumberDrag(start, (from, steps) => {
		setDraft(undefined);
		onChange(Math.max(dragMin, move(from, steps)));
	});
	// The first change of the value is the caller's response to the typed text. A second one has another
	// reason, such as an undo.
	if (draft && !Object.is(draft.known, current)) {
		setDraft(draft.isAnswered ? undefined : { ...draft, known: current, isAnswered: true });
	}
	// Keeps showing a typed 0 even if the caller treats 0 as no value, because the user may be typing "0.5".
	const showsDraft = draft && (draft.reported === current || !draft.reported);
	return (
		<InputControl
			{...props}
			{...drag}
			type="number"
			min={Number.isFinite(min) ? min : undefined}
			max={Number.isFinite(max) ? max : undefined}
			step={step}
			value={showsDraft ? draft.text : value}
			onChange={type}
			onBlur={(event) => {
				setDraft(undefined);
				onBlur?.(event);
			}}
			suffix={
				<>
					{suffix}
					{spinControls === 'custom' && (
						<>
							<Button
								size="small"
								icon={plus}
								iconSize={16}
								label={__('Increment')}
								onClick={() => spin(1)}
							/>
							<Button
								size="small"
								icon={minus}
								iconSize={16}
								label={__('Decrement')}
								onClick={() => spin(-1)}
							/>
						</>
					)}
				</>
			}
		/>
	);
}

export interface UnitControlProps extends Omit<NumberControlProps, 'value' | 'onChange'> {
	/** A length, or only a unit for an empty field with that unit. */
	value?: RawLength;
	/** Called with a length, or with "" for an empty field. */
	onChange: (value: string) => void;
	onUnitChange?: (unit: string) => void;
	units?: readonly CssUnit[];
	disableUnits?: boolean;
}

/** A field for a CSS length: a number, and a choice of units. */
export function UnitControl({
	value,
	onChange,
	onUnitChange,
	units = CSS_UNITS,
	disableUnits,
	...props
}: UnitControlProps) {
	const [quantity, ownUnit] = parseQuantityAndUnitFromRawValue(value);
	const offered = getUnitsWithCurrentUnit(value, undefined, units);
	// An empty field remembers its unit for the next number.
	const [lastUnit, setLastUnit] = useState(ownUnit);
	if (ownUnit && ownUnit !== lastUnit) setLastUnit(ownUnit);
	const unit = ownUnit ?? lastUnit ?? offered[0]?.value ?? '';
	function choose(chosen: string): void {
		setLastUnit(chosen);
		if (quantity !== undefined) onChange(`${quantity}${chosen}`);
		onUnitChange?.(chosen);
	}
	return (
		<NumberControl
			step={offered.find((entry) => entry.value === unit)?.step}
			{...props}
			value={quantity}
			onChange={(number) => onChange(number === undefined ? '' : `${number}${unit}`)}
			suffix={
				!disableUnits && (
					<select
						aria-label={__('Select unit')}
						className="components-unit-control__select"
						value={unit}
						disabled={props.disabled}
						onChange={({ target }) => choose(target.value)}
					>
						{offered.map((entry) => (
							<option key={entry.value} value={entry.value} title={entry.a11yLabel}>
								{entry.value}
							</option>
						))}
					</select>
				)
			}
		/>
	);
}

export interface RangeControlProps
	extends FieldProps, Omit<ComponentProps<'input'>, 'onChange' | 'value' | 'min' | 'max' | 'step'> {
	label: string;
	value?: number;
	onChange: (value: number | undefined) => void;
	min?: number;
	max?: number;
	step?: number;
	/** The position of the slider's thumb if there is no value. */
	initialPosition?: number;
	/** Whether the slider has a mark at each step. */
	marks?: boolean;
	withInputField?: boolean;
	renderTooltipContent?: (value: number | undefined) => string | undefined;
}

/** A slider with a field for the number beside it. */
export function RangeControl({
	value,
	onChange,
	min = 0,
	max = 100,
	step = 1,
	initialPosition = min,
	marks,
	withInputField = true,
	renderTooltipContent,
	...props
}: RangeControlProps) {
	const [field, control] = useField(props);
	const limits = { min, max, step };
	const ticks = marks
		? Array.from({ length: Math.floor((max - min) / step) + 1 }, (_, index) => min + index * step)
		: [];
	return (
		<BaseControl {...field}>
			<div className="components-range-control">
				<input
					{...control}
					{...limits}
					type="range"
					list={marks ? `${field.id}__marks` : undefined}
					title={renderTooltipContent?.(value)}
					value={value ?? initialPosition}
					onChange={({ target }) => onChange(target.valueAsNumber)}
				/>
				{marks && (
					<datalist id={`${field.id}__marks`}>
						{ticks.map((tick) => (
							<option key={tick} value={tick} />
						))}
					</datalist>
				)}
				{withInputField && (
					<NumberControl
						{...limits}
						aria-label={props.label}
						disabled={props.disabled}
						value={value}
						onChange={onChange}
					/>
				)}
			</div>
		</BaseControl>
	);
}
