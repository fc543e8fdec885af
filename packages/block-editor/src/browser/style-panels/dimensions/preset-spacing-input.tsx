import {
	Button,
	type ButtonProps,
	CustomSelectControl,
	Icon,
	RangeControl,
	__experimentalUnitControl as UnitControl,
	__experimentalParseQuantityAndUnitFromRawValue as parseLength,
	enterField,
} from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { __, isRTL } from '@veltrane/i18n';
import { settings } from '@veltrane/icons';
import { type MouseEvent, useState } from 'react';
import { flushSync } from 'react-dom';
import { store } from '../../../store';
import {
	type SpacingSize,
	getCustomValueFromPreset,
	getPresetValueFromCustomValue,
	getSliderValueFromPreset,
	isValueSpacingPreset,
} from '../../../styles/supports/presets/spacing';
import { RANGE_CONTROL_MAX_SIZE } from '../../styles/spacing-sides';
import { getSliderLimits, onlyLength } from '../lengths';
import { FONT_UNITS, useUnits } from '../use-units';
import { toCustomOption, toStoredSpacing } from './spacing-options';

const CUSTOM_SPACING_SLIDER_LIMITS = { px: 300, other: 10 };

/** The distance from the start of the slider, in pixels, at which a press counts as a press on the thumb. */
const NEAR_START = 35;

interface FieldProps {
	label: string;
	options: readonly SpacingSize[];
	/** "0", a reference to one of the options, or a length. */
	value?: string;
	onChange: (value: string | undefined) => void;
}

const isCustomValue = (value: string | undefined): boolean =>
	Boolean(value) && !isValueSpacingPreset(value);

function CustomLength({ label, options, value, onChange, min }: FieldProps & { min?: number }) {
	const units = useUnits(FONT_UNITS);
	const length = getCustomValueFromPreset(value, options);
	const [quantity, unit = units[0]?.value ?? 'px'] = parseLength(length);
	return (
		<>
			<UnitControl
				label={label}
				hideLabelFromVision
				className="spacing-sizes-control__custom-value-input"
				units={units}
				min={min}
				dragMin={0}
				value={length}
				onChange={(text) => onChange(onlyLength(text))}
			/>
			<RangeControl
				{...getSliderLimits(unit, CUSTOM_SPACING_SLIDER_LIMITS)}
				label={label}
				hideLabelFromVision
				className="spacing-sizes-control__custom-value-range"
				withInputField={false}
				value={quantity}
				onChange={(next) => onChange(`${next}${unit}`)}
			/>
		</>
	);
}

function PresetSlider({ label, options, value, onChange }: FieldProps) {
	const place = getSliderValueFromPreset(value, options);
	const name = options[place]?.name?.toString();
	// Sets the value to 0 if there is none and the user presses near the start. The slider itself reports no
	// change, as its thumb is there already.
	function press({ currentTarget, clientX }: MouseEvent): void {
		const { left, right } = currentTarget.getBoundingClientRect();
		const distance = isRTL() ? right - clientX : clientX - left;
		if (value === undefined && distance < NEAR_START) onChange('0');
	}
	return (
		<RangeControl
			label={label}
			hideLabelFromVision
			className="spacing-sizes-control__range-control"
			withInputField={false}
			marks
			max={options.length - 1}
			value={Number.isNaN(place) ? undefined : place}
			aria-valuetext={name ?? value}
			renderTooltipContent={() => value && name}
			onMouseDown={press}
			onChange={(next = 0) => onChange(toStoredSpacing(options[next]!))}
		/>
	);
}

function PresetList({ label, options, value, onChange }: FieldProps) {
	const custom = isCustomValue(value) ? toCustomOption(value!) : undefined;
	const entries = (custom ? [...options, custom] : options).map((option, place) => ({
		key: String(place),
		name: String(option.name ?? option.slug),
		option,
	}));
	return (
		<CustomSelectControl
			label={label}
			hideLabelFromVision
			className="spacing-sizes-control__custom-select-control"
			options={entries}
			value={custom ? entries.at(-1) : entries[getSliderValueFromPreset(value, options)]}
			onChange={({ selectedItem: { option } }) => {
				if (option !== custom) onChange(toStoredSpacing(option));
			}}
		/>
	);
}

export interface PresetSpacingInputProps extends FieldProps {
	icon?: ButtonProps['icon'];
	/** The name of the row's axis. It distinguishes rows that have the same label. */
	axis?: string;
	minimumCustomValue?: number;
	/** Called when the pointer or the focus enters the fields. */
	onMouseOver?: () => void;
	onMouseOut?: () => void;
}

/** The space at a side or an axis: one of the theme's sizes, or a custom length. */
export function PresetSpacingInput({
	icon,
	axis,
	minimumCustomValue,
	onMouseOver,
	onMouseOut,
	...props
}: PresetSpacingInputProps) {
	const value = getPresetValueFromCustomValue(props.value, props.options);
	const allowsCustom = useSelect(
		(select) => !select(store).getSettings().disableCustomSpacingSizes,
		[],
	);
	// A custom length has its own fields even if the theme allows no custom sizes, as the presets couldn't
	// show it.
	const [isCustom, setIsCustom] = useState(isCustomValue(value));
	const [previous, setPrevious] = useState(value);
	if (value !== previous) {
		setPrevious(value);
		if (isCustomValue(value)) setIsCustom(true);
	}
	const Presets = props.options.length > RANGE_CONTROL_MAX_SIZE ? PresetList : PresetSlider;
	return (
		<div role={axis && 'group'} aria-label={axis} className="spacing-sizes-control__wrapper">
			{icon && <Icon className="spacing-sizes-control__icon" icon={icon} size={24} />}
			<div
				role="presentation"
				className="spacing-sizes-control__fields"
				onMouseEnter={onMouseOver}
				onMouseLeave={onMouseOut}
				onFocus={onMouseOver}
				onBlur={onMouseOut}
			>
				{isCustom ? (
					<CustomLength {...props} value={value} min={minimumCustomValue} />
				) : (
					<Presets {...props} value={value} />
				)}
			</div>
			{allowsCustom && (
				<Button
					className="spacing-sizes-control__custom-toggle"
					size="small"
					icon={settings}
					iconSize={24}
					label={isCustom ? __('Use size preset') : __('Set custom size')}
					isPressed={isCustom}
					onClick={({ currentTarget }) => {
						flushSync(() => setIsCustom(!isCustom));
						enterField(currentTarget.parentElement!.querySelector('input:not([type=range])'));
					}}
				/>
			)}
		</div>
	);
}
