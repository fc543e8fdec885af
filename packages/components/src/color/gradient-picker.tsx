import { __ } from '@veltrane/i18n';
import { useState } from 'react';

import { colorsUtils } from './color-kinds';
import { RadioControl, RangeControl } from '../controls/form-controls';
import {
	DEFAULT_LINEAR_GRADIENT_ANGLE,
	getGradientAstWithDefault,
	getGradientType,
	gradients,
	serializeGradient,
	splitList,
} from './gradient';
import type { GradientTree, GradientType } from './gradient';
import { PanelBody } from '../sheet/panel';
import { spacing } from '../style';

export interface CustomGradientPickerProps {
	/** The gradient to begin with. */
	currentValue?: string;
	/** Whether `currentValue` is a gradient. The angle can be changed only then. */
	isGradientColor?: boolean;
	/** Called with every new gradient. */
	setColor: (gradient: string) => void;
}

const HORIZONTAL_GRADIENT_ORIENTATION = { type: 'angular', value: '90' } as const;

/** Changes the type and the angle of a gradient, and keeps its colours. */
export function CustomGradientPicker({
	currentValue,
	isGradientColor = false,
	setColor,
}: CustomGradientPickerProps) {
	const [currentColor, setCurrentColor] = useState(currentValue);
	// The angle that a gradient gets back when it is made linear again.
	const [lastOrientation, setLastOrientation] = useState<GradientTree['orientation']>(
		HORIZONTAL_GRADIENT_ORIENTATION,
	);
	const { gradientAST } = getGradientAstWithDefault(currentColor);
	const type = getGradientType(currentColor);
	const angle = Number(gradientAST.orientation?.value ?? DEFAULT_LINEAR_GRADIENT_ANGLE);

	const change = (changes: Partial<GradientTree>) => {
		const layersBelow = splitList(currentColor ?? '').slice(1);
		const gradient = [serializeGradient({ ...gradientAST, ...changes }), ...layersBelow].join(', ');
		setCurrentColor(gradient);
		setColor(gradient);
	};

	const changeType = (next: GradientType) => {
		const { orientation } = gradientAST;
		if (orientation) {
			setLastOrientation(orientation);
		}
		change({ type: next, orientation: next === type ? orientation : lastOrientation });
	};

	const changeAngle = (next: number) => {
		if (isGradientColor && next !== angle) {
			change({ orientation: { type: 'angular', value: String(next) } });
		}
	};

	return (
		<>
			<PanelBody title={__('Gradient Type')}>
				<RadioControl
					options={colorsUtils.gradientOptions}
					selected={type || undefined}
					onChange={changeType}
				/>
			</PanelBody>
			{type === gradients.linear && (
				<PanelBody style={{ marginTop: spacing.small }}>
					<RangeControl
						label={__('Angle')}
						min={0}
						max={360}
						value={angle}
						onChange={changeAngle}
					/>
				</PanelBody>
			)}
		</>
	);
}
