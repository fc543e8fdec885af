import { useSettings } from '@veltrane/block-editor';
import {
	PanelBody,
	UnitControl,
	__experimentalUseCustomUnits as useCustomUnits,
	getValueAndUnit,
} from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';

/** The size that the spacer gets when the user switches to a unit. */
export const DEFAULT_VALUES = { px: 100, em: 10, rem: 10, vw: 10, vh: 25 } as const;
const MIN_SPACER_SIZE = 0;

interface SpacerControlsProps {
	/** The dimension that the spacer's size refers to. In a row, this is the width. */
	side: 'width' | 'height';
	size: string | number | undefined;
	onChange: (size: string) => void;
}

export function SpacerControls({ side, size, onChange }: SpacerControlsProps): ReactNode {
	const [availableUnits = Object.keys(DEFAULT_VALUES)] = useSettings('spacing.units') as [
		string[]?,
	];
	const { valueToConvert = '', valueUnit: unit = 'px' } = getValueAndUnit(size) ?? {};
	return (
		<PanelBody title={__('Dimensions')}>
			<UnitControl
				label={side === 'width' ? __('Width') : __('Height')}
				min={MIN_SPACER_SIZE}
				value={valueToConvert ? Number(valueToConvert) : undefined}
				onChange={(value) => onChange(`${value}${unit}`)}
				unit={unit}
				onUnitChange={(nextUnit) => onChange(`${valueToConvert}${nextUnit}`)}
				units={useCustomUnits({ availableUnits, defaultValues: DEFAULT_VALUES })}
			/>
		</PanelBody>
	);
}
