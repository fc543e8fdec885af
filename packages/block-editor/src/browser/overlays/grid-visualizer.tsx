import { useSelect } from '@veltrane/data/react';
import type { ReactNode, Ref } from 'react';
import { store } from '../../store';
import { useBlockElement } from '../canvas/block-refs';
import { BlockPopoverCover, CANVAS_SLOT } from './block-popover';
import { getComputedCSS, useMeasurement } from './measure';

interface GridVisualizerProps {
	clientId: string;
	contentRef?: Ref<HTMLDivElement>;
}

function measureGrid(block: HTMLElement) {
	// The border and the padding belong to the block's element, but the grid tracks to the element around its
	// inner blocks.
	const grid = block.querySelector('.is-inner-container') ?? block;
	const gridTemplateColumns = getComputedCSS(grid, 'grid-template-columns');
	const gridTemplateRows = getComputedCSS(grid, 'grid-template-rows');
	return {
		numItems: gridTemplateColumns.split(' ').length * gridTemplateRows.split(' ').length,
		currentColor: getComputedCSS(grid, 'color'),
		gridTemplateColumns,
		gridTemplateRows,
		gap: getComputedCSS(grid, 'gap'),
		padding: getComputedCSS(block, 'padding'),
		margin: getComputedCSS(block, 'border-width'),
	};
}

function Cells({ element, ref }: { element: HTMLElement; ref?: Ref<HTMLDivElement> }) {
	const { numItems, currentColor, ...style } = useMeasurement(element, measureGrid);
	const boxShadow = `inset 0 0 0 1px color-mix(in srgb, ${currentColor} 20%, #0000)`;
	return (
		<div ref={ref} className="block-editor-grid-visualizer__grid" style={style}>
			{Array.from({ length: numItems }, (_, index) => (
				<div key={index} className="block-editor-grid-visualizer__item" style={{ boxShadow }} />
			))}
		</div>
	);
}

/** Draws the cells of a block's grid over the block. */
export function GridVisualizer({ clientId, contentRef }: GridVisualizerProps): ReactNode {
	const isUnwanted = useSelect((select) => select(store).getSettings().isDistractionFree, []);
	const element = useBlockElement(clientId);
	if (isUnwanted || !element) return null;
	return (
		<BlockPopoverCover
			className="block-editor-grid-visualizer"
			clientId={clientId}
			__unstablePopoverSlot={CANVAS_SLOT}
		>
			<Cells element={element} ref={contentRef} />
		</BlockPopoverCover>
	);
}
