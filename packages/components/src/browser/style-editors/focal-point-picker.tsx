/*
 * Lets the user set a focal point by dragging on a picture or by typing percentages. Both ways
 * report a complete point in fractions from 0 to 1, and the marker and number fields are drawn
 * from `value`, so the caller must pass the new point back for them to move.
 */
import { __ } from '@veltrane/i18n';
import { type PointerEvent, useId } from 'react';
import { labelClass } from '../fields/base-control';
import { NumberControl } from '../fields/number-fields';
import { HStack } from '../layout/box';
import { INITIAL_BOUNDS, fractionToPercentage } from '../../media/focal-point-picker/focal-point';

type FocalPoint = { x: number; y: number };

export interface FocalPointPickerProps {
	label: string;
	url?: string;
	/** The point as fractions of the picture's width and height. The default is the middle. */
	value?: Partial<FocalPoint>;
	onChange: (point: FocalPoint) => void;
}

/**
 * Limits a fraction to 0 to 1 and rounds it to whole percents, so 0.567 becomes 0.57 and -0.2
 * becomes 0.
 */
const toShare = (share: number) => Math.round(100 * Math.min(1, Math.max(0, share))) / 100;

/**
 * A control for the point of a picture that always stays visible. The user points at it, or types two
 * numbers.
 */
export function FocalPointPicker({
	label,
	url,
	value: { x = 0.5, y = 0.5 } = {},
	onChange,
}: FocalPointPickerProps) {
	const id = useId();
	// Pressing captures the pointer, so moves keep arriving when it leaves the picture; `toShare`
	// then holds the point at the edge. Moves without a capture are mere hovering and are ignored.
	function point({ currentTarget, pointerId, clientX, clientY, type }: PointerEvent): void {
		if (type === 'pointerdown') currentTarget.setPointerCapture(pointerId);
		else if (!currentTarget.hasPointerCapture(pointerId)) return;
		const { left, top, width, height } = currentTarget.getBoundingClientRect();
		onChange({ x: toShare((clientX - left) / width), y: toShare((clientY - top) / height) });
	}
	const field = { min: 0, max: 100, suffix: '%', className: 'components-flex-block' };
	return (
		<div role="group" aria-labelledby={id} className="components-base-control">
			<span id={id} className={labelClass()}>
				{label}
			</span>
			<div
				className="components-focal-point-picker"
				style={url ? undefined : INITIAL_BOUNDS}
				onPointerDown={point}
				onPointerMove={point}
			>
				{url && <img src={url} alt="" draggable={false} />}
				<span style={{ left: `${100 * x}%`, top: `${100 * y}%` }} />
			</div>
			<HStack>
				<NumberControl
					{...field}
					label={__('Left')}
					value={fractionToPercentage(x)}
					onChange={(left = 0) => onChange({ x: left / 100, y })}
				/>
				<NumberControl
					{...field}
					label={__('Top')}
					value={fractionToPercentage(y)}
					onChange={(top = 0) => onChange({ x, y: top / 100 })}
				/>
			</HStack>
		</div>
	);
}
