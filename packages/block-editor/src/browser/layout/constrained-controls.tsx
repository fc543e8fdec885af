import { __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import { Icon, __experimentalUnitControl as UnitControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { positionCenter, stretchWide } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { useSettings } from '../../edit-context';
import type { LayoutControlsProps } from './controls-props';
import { Justification, SIDES } from './justification';

const USUAL_UNITS = ['%', 'px', 'em', 'rem', 'vw'];

function Widths({ layout, onChange }: LayoutControlsProps): ReactNode {
	const [availableUnits] = useSettings('spacing.units') as [string[]?];
	const units = useCustomUnits({ availableUnits: availableUnits || USUAL_UNITS });
	const { contentSize, wideSize } = layout;
	const fields = [
		{ key: 'contentSize', label: __('Content'), icon: positionCenter, other: wideSize },
		{ key: 'wideSize', label: __('Wide'), icon: stretchWide, other: contentSize },
	] as const;
	return (
		<div>
			<div className="block-editor-hooks__layout-controls">
				{fields.map(({ key, label, icon, other }) => (
					<div key={key} className="block-editor-hooks__layout-controls-unit">
						<UnitControl
							className="block-editor-hooks__layout-controls-unit-input"
							label={label}
							units={units}
							value={layout[key] || other || ''}
							onChange={(size) => onChange({ ...layout, [key]: parseFloat(size) < 0 ? '0' : size })}
						/>
						<Icon icon={icon} />
					</div>
				))}
			</div>
			<p className="block-editor-hooks__layout-controls-helptext">
				{__(
					'Customize the width for all elements that are assigned to the center or wide columns.',
				)}
			</p>
		</div>
	);
}

/** The controls for the width of a container's blocks, and for the side at which they are aligned. */
export function ConstrainedControls(props: LayoutControlsProps): ReactNode {
	const { layout, onChange, layoutBlockSupport } = props;
	const { allowCustomContentAndWideSize = true, allowJustification = true } = layoutBlockSupport;
	return (
		<>
			{allowCustomContentAndWideSize && <Widths {...props} />}
			{allowJustification && (
				<Justification
					allowed={SIDES}
					value={layout.justifyContent ?? 'center'}
					onChange={(justifyContent) => onChange({ ...layout, justifyContent })}
				/>
			)}
		</>
	);
}
