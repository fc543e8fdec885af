import {
	__experimentalBoxControl as BoxControl,
	type BoxValues,
	__experimentalUnitControl as UnitControl,
	type UnitControlProps,
} from '@veltrane/components/browser';
import { useEffect, useEffectEvent } from 'react';
import type { BlockGap } from '../../../styles/layout/gap';
import { PresetSpacingControl, type PresetSpacingControlProps } from './preset-spacing-control';
import {
	type SideList,
	gapToSides,
	isAxial,
	keepSides,
	sidesToGap,
	toSides,
} from './spacing-values';

interface SpacingProps<Value> extends Pick<UnitControlProps, 'units'> {
	label: string;
	hasPresets: boolean;
	sides: SideList;
	value?: Value;
	onChange: (value: Value | undefined) => void;
}

type SidesControlProps = SpacingProps<string | BoxValues> &
	Pick<PresetSpacingControlProps, 'onMouseOver' | 'onMouseOut'> & { min: number };

/**
 * The control for a padding or a margin. It offers the theme's sizes, or any length if the theme has no
 * sizes.
 */
export function SidesControl({
	hasPresets,
	value,
	onChange,
	units,
	min,
	...props
}: SidesControlProps) {
	// If the control is removed while it has the pointer or the focus, the browser sends no event for leaving
	// it, so `onMouseOut` is called here.
	const leave = useEffectEvent(() => props.onMouseOut?.());
	useEffect(() => () => leave(), []);
	const control = {
		...props,
		values: toSides(value),
		onChange: (values: BoxValues) => onChange(keepSides(values, props.sides)),
	};
	return hasPresets ? (
		<PresetSpacingControl {...control} minimumCustomValue={min} />
	) : (
		<BoxControl
			{...control}
			units={units}
			allowReset={false}
			splitOnAxis={isAxial(props.sides)}
			inputProps={{ min, dragMin: 0 }}
		/>
	);
}

/** The control for the gap between a block's inner blocks: one length, or one for each axis. */
export function GapControl({
	label,
	hasPresets,
	sides,
	value,
	onChange,
	units,
}: SpacingProps<BlockGap>) {
	const control = {
		label,
		sides: isAxial(sides) ? sides : ['top'],
		values: gapToSides(value, sides),
		onChange: (values: BoxValues) => onChange(sidesToGap(values, sides)),
	};
	if (hasPresets) return <PresetSpacingControl {...control} showSideInLabel={false} />;
	if (isAxial(sides))
		return <BoxControl {...control} units={units} allowReset={false} splitOnAxis />;
	return (
		<UnitControl
			label={label}
			className="block-editor-dimensions-panel__gap"
			min={0}
			units={units}
			value={control.values?.top}
			onChange={(text) => onChange(text || undefined)}
		/>
	);
}
