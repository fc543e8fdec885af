import { __ } from '@veltrane/i18n';
import { link, linkOff } from '@veltrane/icons';
import { clsx } from 'clsx';
import { type ComponentProps, type ReactNode, useId, useState } from 'react';
import type { CssUnit } from '../../css/css-units';
import { Button } from '../basics/button';
import { labelClass } from '../fields/base-control';
import { UnitControl, type UnitControlProps } from '../fields/number-fields';
import { HStack } from '../layout/box';

export const SIDES = ['top', 'right', 'bottom', 'left'] as const;
type Side = (typeof SIDES)[number];
export type BoxValues = Partial<Record<Side, string>>;

interface SidesFrameProps extends ComponentProps<'div'> {
	label?: string;
	hideLabelFromVision?: boolean;
	isLinked: boolean;
	/** Called when the user links or unlinks the sides. Absent if there is nothing to link. */
	onLink?: (isLinked: boolean) => void;
	actions?: ReactNode;
}

/** The frame around the fields for the sides of a box, with a button that replaces them by a single field. */
export function SidesFrame({
	label,
	hideLabelFromVision,
	isLinked,
	onLink,
	actions,
	children,
	className,
	...props
}: SidesFrameProps) {
	const id = useId();
	return (
		<div
			{...props}
			role="group"
			aria-labelledby={id}
			className={clsx('components-base-control', className)}
		>
			<HStack justify="flex-end">
				<span id={id} className={clsx(labelClass(hideLabelFromVision), 'components-flex-block')}>
					{label}
				</span>
				{actions}
				{onLink && (
					<Button
						size="small"
						icon={isLinked ? link : linkOff}
						label={isLinked ? __('Unlink sides') : __('Link sides')}
						onClick={() => onLink(!isLinked)}
					/>
				)}
			</HStack>
			{children}
		</div>
	);
}

export interface BoxControlProps extends Pick<
	ComponentProps<'div'>,
	'onMouseOver' | 'onMouseOut' | 'className'
> {
	label: string;
	values?: BoxValues;
	onChange: (values: BoxValues) => void;
	/** The sides, or the axes "vertical" and "horizontal", that can be changed. */
	sides?: readonly string[];
	units?: readonly CssUnit[];
	allowReset?: boolean;
	/** Whether there is a field for each axis instead of each side. */
	splitOnAxis?: boolean;
	inputProps?: Partial<UnitControlProps>;
}

const AXES = { top: 'vertical', bottom: 'vertical', left: 'horizontal', right: 'horizontal' };

function getFields(sides: readonly Side[], isLinked: boolean, splitOnAxis?: boolean) {
	if (isLinked) return [{ label: __('All sides'), sides }];
	const labels: Readonly<Record<string, string>> = splitOnAxis
		? { vertical: __('Top and bottom sides'), horizontal: __('Left and right sides') }
		: {
				top: __('Top side'),
				right: __('Right side'),
				bottom: __('Bottom side'),
				left: __('Left side'),
			};
	return Object.entries(labels)
		.map(([key, label]) => ({
			label,
			sides: sides.filter((side) => side === key || AXES[side] === key),
		}))
		.filter((field) => field.sides.length > 0);
}

/** A control for lengths at the sides of a box: one length for all sides, or one for each side. */
export function BoxControl({
	values = {},
	onChange,
	sides: given,
	units,
	allowReset = true,
	splitOnAxis,
	inputProps = { min: 0 },
	...props
}: BoxControlProps) {
	const sides = SIDES.filter(
		(side) => !given || given.includes(side) || given.includes(AXES[side]),
	);
	const isMixed = (some: readonly Side[]) => new Set(some.map((side) => values[side])).size > 1;
	const [isLinked, setIsLinked] = useState(sides.length > 1 && !isMixed(sides));
	const set = (some: readonly Side[], value?: string) =>
		onChange({ ...values, ...Object.fromEntries(some.map((side) => [side, value || undefined])) });
	return (
		<SidesFrame
			{...props}
			isLinked={isLinked}
			onLink={sides.length > 1 ? setIsLinked : undefined}
			actions={
				allowReset && (
					<Button size="small" variant="tertiary" onClick={() => set(SIDES)}>
						{__('Reset')}
					</Button>
				)
			}
		>
			<div className="components-box-control__sides">
				{getFields(sides, isLinked, splitOnAxis).map((field) => (
					<UnitControl
						{...inputProps}
						key={field.label}
						label={field.label}
						hideLabelFromVision={isLinked}
						units={units}
						placeholder={isMixed(field.sides) ? __('Mixed') : undefined}
						value={isMixed(field.sides) ? undefined : values[field.sides[0]!]}
						onChange={(value) => set(field.sides, value)}
					/>
				))}
			</div>
		</SidesFrame>
	);
}
