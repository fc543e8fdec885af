import { __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import {
	BaseControl,
	RangeControl,
	__experimentalNumberControl as NumberControl,
	__experimentalParseQuantityAndUnitFromRawValue as parseQuantityAndUnitFromRawValue,
	__experimentalToggleGroupControl as ToggleGroupControl,
	__experimentalToggleGroupControlOption as ToggleGroupControlOption,
	__experimentalUnitControl as UnitControl,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useState } from 'react';
import { getSliderLimits } from '../style-panels/lengths';
import { keepWidth } from './changes';
import type { LayoutControlsProps } from './controls-props';

const USUAL = { columnCount: 3, minimumColumnWidth: '12rem' };
const UNITS = ['px', 'rem', 'em'];
const WIDEST = { em: 38, rem: 38, other: 600 };
const MOST_TRACKS = 16;

/**
 * Switches between a fixed number of columns and a minimum column width. Each of the two gets its last value
 * back when it is chosen again.
 */
function GridType({ layout, onChange }: LayoutControlsProps): ReactNode {
	const columnCount = layout.columnCount || USUAL.columnCount;
	const minimumColumnWidth = layout.minimumColumnWidth || USUAL.minimumColumnWidth;
	const [left, setLeft] = useState({ columnCount, minimumColumnWidth });
	function choose(type: string): void {
		if (type === 'manual') {
			setLeft({ ...left, minimumColumnWidth });
			onChange({ ...layout, columnCount: left.columnCount, minimumColumnWidth: null });
		} else {
			setLeft({ ...left, columnCount });
			onChange({ ...layout, columnCount: null, minimumColumnWidth: left.minimumColumnWidth });
		}
	}
	return (
		<ToggleGroupControl
			isBlock
			label={__('Type')}
			value={layout.columnCount ? 'manual' : 'auto'}
			onChange={choose}
		>
			<ToggleGroupControlOption value="auto" label={__('Auto')} />
			<ToggleGroupControlOption value="manual" label={__('Manual')} />
		</ToggleGroupControl>
	);
}

/** A field and a slider for the same number. */
const Pair = ({ legend, children }: { legend: string; children: ReactNode }) => (
	<fieldset className="components-base-control">
		<BaseControl.VisualLabel as="legend">{legend}</BaseControl.VisualLabel>
		<div className="block-editor-hooks__grid-layout-pair">{children}</div>
	</fieldset>
);

function MinimumWidth({ layout, onChange }: LayoutControlsProps): ReactNode {
	const width = layout.minimumColumnWidth ?? USUAL.minimumColumnWidth;
	const [quantity, unit = 'px'] = parseQuantityAndUnitFromRawValue(width);
	const field = { label: __('Minimum column width'), hideLabelFromVision: true, min: 0 };
	const set = (minimumColumnWidth: string) => onChange({ ...layout, minimumColumnWidth });
	return (
		<Pair legend={field.label}>
			<UnitControl
				{...field}
				units={useCustomUnits({ availableUnits: UNITS })}
				value={width}
				onChange={(typed) => set(keepWidth(width, typed))}
			/>
			<RangeControl
				{...field}
				withInputField={false}
				max={getSliderLimits(unit, WIDEST).max}
				value={quantity}
				onChange={(moved) => set(`${moved}${unit}`)}
			/>
		</Pair>
	);
}

interface TrackCountProps {
	label: string;
	value?: number | string | null;
	onChange: (count: number | string | undefined) => void;
}

function TrackCount({ label, value, onChange }: TrackCountProps): ReactNode {
	const field = { label, hideLabelFromVision: true, min: 1 };
	return (
		<Pair legend={label}>
			<NumberControl
				{...field}
				value={value ?? undefined}
				// With a fractional number of tracks, the CSS would be invalid and the grid would disappear.
				onChange={(count) => onChange(count === undefined ? '' : String(Math.trunc(count)))}
			/>
			<RangeControl
				{...field}
				withInputField={false}
				max={MOST_TRACKS}
				value={parseInt(String(value), 10) || undefined}
				onChange={onChange}
			/>
		</Pair>
	);
}

/** The controls for the number of columns of a grid, or for their minimum width. */
export function GridControls(props: LayoutControlsProps): ReactNode {
	const { layout, onChange, layoutBlockSupport } = props;
	const hasRows =
		layoutBlockSupport.allowSizingOnChildren &&
		Boolean(Reflect.get(globalThis, '__experimentalEnableGridInteractivity'));
	return (
		<>
			<GridType {...props} />
			{layout.columnCount ? (
				<>
					<TrackCount
						label={__('Columns')}
						value={layout.columnCount}
						onChange={(count) => onChange({ ...layout, columnCount: count || '1' })}
					/>
					{hasRows && (
						<TrackCount
							label={__('Rows')}
							value={layout.rowCount}
							onChange={(rowCount) => onChange({ ...layout, rowCount })}
						/>
					)}
				</>
			) : (
				<MinimumWidth {...props} />
			)}
		</>
	);
}
