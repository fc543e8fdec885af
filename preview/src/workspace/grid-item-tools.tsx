import { store } from '@veltrane/block-editor';
import { BlockPopover, GridItemResizer, type Layout } from '@veltrane/block-editor/browser';
import { useDispatch, useSelect } from '@veltrane/data/react';

const LABEL = { padding: '0 4px', background: 'var(--kit-link)', color: 'var(--kit-on-link)' };

/**
 * Handles that change the size of the selected block in a grid, and a label that shows how many columns and
 * rows the block takes.
 */
export function GridItemTools() {
	const { updateBlockAttributes } = useDispatch(store);
	const item = useSelect((select) => {
		const { getSelectedBlock, getBlockAttributes, getBlockRootClientId } = select(store);
		const block = getSelectedBlock();
		const container = block && getBlockAttributes(getBlockRootClientId(block.clientId) ?? '');
		return (container?.layout as Layout | undefined)?.type === 'grid' ? block : null;
	}, []);
	if (!item) return null;
	const { clientId } = item;
	const { style } = item.attributes;
	const { columnSpan = 1, rowSpan = 1 } = style?.layout ?? {};
	return (
		<>
			<GridItemResizer
				clientId={clientId}
				onChange={(spans) =>
					updateBlockAttributes(clientId, {
						style: { ...style, layout: { ...style?.layout, ...spans } },
					})
				}
			/>
			<BlockPopover clientId={clientId} role="status" style={LABEL}>
				{columnSpan} × {rowSpan}
			</BlockPopover>
		</>
	);
}
