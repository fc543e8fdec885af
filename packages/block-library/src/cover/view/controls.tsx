import {
	__experimentalPanelColorGradientSettings as PanelColorGradientSettings,
	useSettings,
} from '@veltrane/block-editor';
import {
	PanelBody,
	RangeControl,
	UnitControl,
	__experimentalUseCustomUnits as useCustomUnits,
} from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { COVER_DEFAULT_HEIGHT, COVER_MAX_HEIGHT, COVER_MIN_HEIGHT } from '../shared';
import { type CoverSettingsProps, MediaPanel } from './media-panel';
import { useOverlay } from './overlay';

/** The height that the cover gets when the user switches to a unit. */
const DEFAULT_HEIGHTS = { px: 430, em: 20, rem: 20, vw: 20, vh: 50 };

export function CoverControls(props: CoverSettingsProps): ReactNode {
	const { attributes, setAttributes } = props;
	return (
		<>
			<MediaPanel {...props} />
			<CoverOverlayColorSettings {...props} />
			{attributes.url ? (
				<PanelBody>
					<RangeControl
						label={__('Opacity')}
						min={0}
						max={100}
						value={attributes.dimRatio}
						onChange={(dimRatio) => setAttributes({ dimRatio })}
						separatorType="topFullWidth"
					/>
				</PanelBody>
			) : null}
			<DimensionsPanel {...props} />
		</>
	);
}

function CoverOverlayColorSettings({ attributes, setAttributes }: CoverSettingsProps): ReactNode {
	const { color, gradient, restore, setColor, setGradient } = useOverlay(attributes, setAttributes);
	return (
		<PanelColorGradientSettings
			title={__('Overlay')}
			settings={[
				{
					label: __('Color'),
					colorValue: color,
					gradientValue: gradient,
					onColorChange: setColor,
					onGradientChange: setGradient,
					onColorCleared: () => setColor(),
					onColorRestored: restore,
				},
			]}
		/>
	);
}

function DimensionsPanel({ attributes, setAttributes }: CoverSettingsProps): ReactNode {
	const { minHeight, minHeightUnit: unit = 'px' } = attributes;
	const [availableUnits = Object.keys(DEFAULT_HEIGHTS)] = useSettings('spacing.units') as [
		string[]?,
	];
	const height = minHeight || COVER_DEFAULT_HEIGHT;
	return (
		<PanelBody title={__('Dimensions')}>
			<UnitControl
				key={unit}
				label={__('Minimum height')}
				min={unit === 'px' ? COVER_MIN_HEIGHT : 1}
				max={COVER_MAX_HEIGHT}
				value={height}
				onChange={(value) => {
					if (minHeight || value !== COVER_DEFAULT_HEIGHT) setAttributes({ minHeight: value });
				}}
				unit={unit}
				onUnitChange={(minHeightUnit) =>
					setAttributes({
						minHeightUnit,
						minHeight: minHeightUnit === 'px' ? Math.max(height, COVER_MIN_HEIGHT) : height,
					})
				}
				units={useCustomUnits({ availableUnits, defaultValues: DEFAULT_HEIGHTS })}
			/>
		</PanelBody>
	);
}
