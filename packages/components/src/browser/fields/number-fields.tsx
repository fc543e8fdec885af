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
	/** Gets a number between the limits, or nothing for an empty field. */
	onChange: (value: number | undefined) => void;
	min?: number;
	max?: number;
	step?: number;
	/** "custom": buttons for more and less. */
	spinControls?: 'none' | 'custom';
	/** Where these buttons start in an empty field. */
	initialPosition?: number;
	/** Where dragging stops, if lower numbers are only to be typed. */
	dragMin?: number;
}

interface Draft {
	text: string;
	reported: number | undefined;
	/** The owner's number: the one before, then what it has made of the text. */
	known: number | undefined;
	isAnswered?: boolean;
}

/** A number. What is typed stays as it is until the field is left: "1" may be on its way to "12". */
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
	// A second change is no answer to the text, but an undo or the like.
	if (draft && !Object.is(draft.known, current)) {
		setDraft(draft.isAnswered ? undefined : { ...draft, known: current, isAnswered: true });
	}
	// An owner may take a zero for no value, on the way to "0.5".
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
	/** A length, or a bare unit for an empty field with that unit. */
	value?: RawLength;
	/** Gets a length, or "" for an empty field. */
	onChange: (value: string) => void;
	onUnitChange?: (unit: string) => void;
	units?: readonly CssUnit[];
	disableUnits?: boolean;
}

/** A CSS length: a number and the choice of its unit. */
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
	// An emptied field keeps its unit for the number that is typed next.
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
	/** Where the thumb stands without a value. */
	initialPosition?: number;
	/** Whether each step has a tick. */
	marks?: boolean;
	withInputField?: boolean;
	renderTooltipContent?: (value: number | undefined) => string | undefined;
}

/** A slider, and beside it the number. */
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
