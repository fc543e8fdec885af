import {
	ResizableBox,
	type ResizableBoxProps,
	type ResizeDirection,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { type CSSProperties, type ReactNode, useCallback, useState } from 'react';
import { useBlockElement } from '../canvas/block-refs';
import { BlockPopoverCover, CANVAS_SLOT } from './block-popover';
import { getGridTracks, getSpan } from './grid-tracks';
import { getComputedCSS, useMeasurement } from './measure';

interface GridItemResizerProps extends Pick<ResizableBoxProps, 'bounds'> {
	clientId: string;
	onChange: (spans: { columnSpan: number; rowSpan: number }) => void;
}

/** For each dragged side, the style that keeps the opposite side where it is. */
const HELD: Readonly<Record<ResizeDirection, CSSProperties>> = {
	right: { justifyContent: 'flex-start' },
	left: { justifyContent: 'flex-end' },
	top: { alignItems: 'flex-end' },
	bottom: { alignItems: 'flex-start' },
};

const getHandleLabel = (side: ResizeDirection): string =>
	({
		top: __('Resize at the top'),
		right: __('Resize on the right'),
		bottom: __('Resize at the bottom'),
		left: __('Resize on the left'),
	})[side];

/**
 * The largest difference, in pixels, at which two edges count as equal. The sizes of grid tracks are
 * fractions that don't add up exactly.
 */
const ROUNDING = 0.5;

function getFreeSides(element: HTMLElement, container: HTMLElement) {
	const item = element.getBoundingClientRect();
	const grid = container.getBoundingClientRect();
	return {
		top: item.top - grid.top > ROUNDING,
		right: grid.right - item.right > ROUNDING,
		bottom: grid.bottom - item.bottom > ROUNDING,
		left: item.left - grid.left > ROUNDING,
	};
}

/**
 * Returns how many columns and rows the item would take at the size of the box, of which one side was
 * dragged.
 */
function getSpans(item: HTMLElement, box: HTMLElement, side: ResizeDirection) {
	const grid = item.parentElement!;
	const tracksOf = (axis: 'column' | 'row') =>
		getGridTracks(
			getComputedCSS(grid, `grid-template-${axis}s`),
			parseFloat(getComputedCSS(grid, `${axis}-gap`)) || 0,
		);
	// `offsetLeft` and `offsetTop` are relative to the grid, as the grid is a positioned element.
	const left = item.offsetLeft + (side === 'left' ? item.offsetWidth - box.offsetWidth : 0);
	const top = item.offsetTop + (side === 'top' ? item.offsetHeight - box.offsetHeight : 0);
	const isRTL = getComputedCSS(grid, 'direction') === 'rtl';
	const start = isRTL ? grid.clientWidth - left - box.offsetWidth : left;
	return {
		columnSpan: getSpan(tracksOf('column'), { start, end: start + box.offsetWidth }),
		rowSpan: getSpan(tracksOf('row'), { start: top, end: top + box.offsetHeight }),
	};
}

function Resizer({
	clientId,
	item,
	bounds,
	onChange,
}: GridItemResizerProps & { item: HTMLElement }): ReactNode {
	const [dragged, setDragged] = useState<ResizeDirection>();
	// The whole grid is observed, as an item can also move to another cell without changing its size.
	const measure = useCallback((grid: HTMLElement) => getFreeSides(item, grid), [item]);
	const freeSides = useMeasurement(item.parentElement!, measure);
	return (
		<BlockPopoverCover
			className="block-editor-grid-item-resizer"
			clientId={clientId}
			__unstablePopoverSlot={CANVAS_SLOT}
			additionalStyles={{
				display: 'flex',
				justifyContent: 'center',
				alignItems: 'center',
				...(dragged && HELD[dragged]),
			}}
		>
			<ResizableBox
				className="block-editor-grid-item-resizer__box"
				size={{ width: '100%', height: '100%' }}
				enable={freeSides}
				bounds={bounds}
				// An arrow key moves a side by about one cell. After a smaller step, the side would snap
				// back.
				keyStep={{
					width: item.offsetWidth / spanOf(item, 'column'),
					height: item.offsetHeight / spanOf(item, 'row'),
				}}
				getHandleLabel={getHandleLabel}
				onResizeStart={setDragged}
				onResizeStop={(side, box) => {
					onChange(getSpans(item, box, side));
					setDragged(undefined);
				}}
			/>
		</BlockPopoverCover>
	);
}

const spanOf = (item: HTMLElement, axis: 'column' | 'row'): number =>
	Number(/span (\d+)/.exec(getComputedCSS(item, `grid-${axis}`))?.[1] ?? 1);

/** Handles with which the user stretches a block in a grid over more cells, or fewer. */
export function GridItemResizer(props: GridItemResizerProps): ReactNode {
	const item = useBlockElement(props.clientId);
	return item?.parentElement && <Resizer {...props} item={item} />;
}
