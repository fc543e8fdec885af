import {
	__experimentalNumberControl as NumberControl,
	__experimentalToggleGroupControl as ToggleGroupControl,
	__experimentalToggleGroupControlOption as ToggleGroupControlOption,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalUnitControl as UnitControl,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { useEffect, useEffectEvent } from 'react';
import { unlock } from '../../../lock-unlock';
import { store } from '../../../store';
import type { Dispatch } from '../../../store/actions/thunk';
import { getValueFromObjectPath } from '../../../store/object-path';
import type { Layout } from '../../../styles/layout';

export const GRID_MEMBERS = ['columnStart', 'rowStart', 'columnSpan', 'rowSpan'] as const;

type GridMember = (typeof GRID_MEMBERS)[number];

/** The size and the position of a block in the row or grid that contains it. */
export interface ChildLayout extends Partial<Record<GridMember, number | string>> {
	selfStretch?: 'fit' | 'fill' | 'fixed';
	flexSize?: string | null;
}

interface ChildSizingControlProps {
	value?: ChildLayout;
	/** Called with those members only that have an effect in the parent's layout. */
	onChange: (layout: ChildLayout) => void;
	parentLayout?: Layout;
	isShownByDefault?: boolean;
	panelId?: string;
}

const isRow = ({ orientation = 'horizontal' }: Layout = {}) => orientation === 'horizontal';

const childLayoutOrientation = (parentLayout?: Layout) =>
	isRow(parentLayout) ? __('Width') : __('Height');

function FlexSizing({ value = {}, onChange, parentLayout, ...item }: ChildSizingControlProps) {
	const { selfStretch, flexSize } = value;
	const label = childLayoutOrientation(parentLayout);
	const help = {
		fit: __('Fit contents.'),
		fill: __('Stretch to fill available space.'),
		fixed: isRow(parentLayout) ? __('Specify a fixed width.') : __('Specify a fixed height.'),
	};
	return (
		<ToolsPanelItem
			{...item}
			label={label}
			hasValue={() => Boolean(selfStretch)}
			onDeselect={() => onChange({ selfStretch: undefined, flexSize: undefined })}
		>
			<VStack spacing={2}>
				<ToggleGroupControl
					label={label}
					isBlock
					help={help[selfStretch ?? 'fit']}
					value={selfStretch ?? 'fit'}
					onChange={(next) =>
						onChange({ selfStretch: next, flexSize: next === 'fixed' ? flexSize : null })
					}
				>
					<ToggleGroupControlOption value="fit" label={__('Fit')} />
					<ToggleGroupControlOption value="fill" label={__('Fill')} />
					<ToggleGroupControlOption value="fixed" label={__('Fixed')} />
				</ToggleGroupControl>
				{selfStretch === 'fixed' && (
					<UnitControl
						aria-label={label}
						min={0}
						value={flexSize}
						onChange={(size) => onChange({ selfStretch, flexSize: size || undefined })}
					/>
				)}
			</VStack>
		</ToolsPanelItem>
	);
}

/** Returns the last track at which a block with this span still fits into the grid. */
const getLastStart = (count: Layout['columnCount'], span: number | string | undefined) =>
	count ? Math.max(1, Number(count) - Number(span || 1) + 1) : undefined;

function GridSizing({ value = {}, onChange, parentLayout, ...item }: ChildSizingControlProps) {
	const { columnStart, rowStart, columnSpan, rowSpan } = value;
	const change = (changed: ChildLayout) =>
		onChange({ columnStart, rowStart, columnSpan, rowSpan, ...changed });
	const field = (member: GridMember) => ({
		min: 1,
		value: value[member],
		onChange: (count?: number) => change({ [member]: count && Math.round(count) }),
	});
	return (
		<>
			<ToolsPanelItem
				{...item}
				className="block-editor-child-sizing-control__pair"
				label={__('Grid span')}
				hasValue={() => Boolean(columnSpan || rowSpan)}
				onDeselect={() => change({ columnSpan: undefined, rowSpan: undefined })}
			>
				<NumberControl {...field('columnSpan')} label={__('Column span')} />
				<NumberControl {...field('rowSpan')} label={__('Row span')} />
			</ToolsPanelItem>
			{Boolean(Reflect.get(globalThis, '__experimentalEnableGridInteractivity')) && (
				<ToolsPanelItem
					className="block-editor-child-sizing-control__pair"
					label={__('Grid placement')}
					hasValue={() => Boolean(columnStart || rowStart)}
					onDeselect={() => change({ columnStart: undefined, rowStart: undefined })}
					panelId={item.panelId}
				>
					<NumberControl
						{...field('columnStart')}
						label={__('Column')}
						max={getLastStart(parentLayout?.columnCount, columnSpan)}
					/>
					<NumberControl
						{...field('rowStart')}
						label={__('Row')}
						max={getLastStart(parentLayout?.rowCount, rowSpan)}
					/>
				</ToolsPanelItem>
			)}
		</>
	);
}

/**
 * The controls for the size of a block in a row, a stack or a grid, as items of a tools panel. Renders
 * nothing for any other parent.
 */
export function ChildSizingControl(props: ChildSizingControlProps) {
	const { value, onChange, parentLayout } = props;
	const registry = useRegistry();
	// The user may have chosen "Fixed" without entering a size. The value is then changed to "fit". The user
	// didn't ask for that, so it makes no undo step.
	const dropEmptySize = useEffectEvent(() => {
		if (value?.selfStretch !== 'fixed' || value.flexSize) return;
		unlock<Dispatch>(registry.dispatch(store)).syncDerivedUpdates(() =>
			onChange({ ...value, selfStretch: 'fit' }),
		);
	});
	useEffect(() => dropEmptySize(), []);
	const type = parentLayout?.type || getValueFromObjectPath(parentLayout, 'default.type');
	if (type === 'flex') return <FlexSizing {...props} />;
	return type === 'grid' && <GridSizing {...props} />;
}
