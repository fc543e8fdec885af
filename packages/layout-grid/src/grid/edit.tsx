import {
	BlockControls,
	type BlockEditProps,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	store,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { PanelBody } from '@veltrane/components';
import { useEvent, useViewportMatch } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { type VerticalAlignment, name as column } from '../column';
import { BLOCK_MARGIN, getColumnWidth } from '../column/width';
import { DEVICE_DESKTOP, DEVICE_MOBILE, DEVICE_TABLET } from '../devices';
import { getResizedColumns, withColumnCount } from './column-count';
import type { GridAttributes } from './index';
import { LayoutChoice, LayoutSheet } from './layout-choice';

const ALLOWED_BLOCKS = [column];

/** The sheet from which the block was chosen has to go first. */
const PICKER_DELAY = 100;

export function LayoutGridEdit(props: BlockEditProps<GridAttributes>): ReactNode {
	const { attributes, blockWidth, clientId, isSelected } = props;
	const { getBlock } = useSelect(store);
	const { replaceBlock, updateBlockAttributes } = useDispatch(store);
	// Their ids alone: what is typed into a column draws no grid.
	const ids = useSelect((select) => select(store).getBlockOrder(clientId), [clientId]);
	const device = useDevice();
	const sizes = useMemo(
		() =>
			Object.fromEntries(
				ids.map((id, index) => [
					id,
					{ width: getColumnWidth(ids.length, index, blockWidth, device) },
				]),
			),
		[blockWidth, device, ids],
	);
	const [sheet, setSheet] = useFirstLayout(props, ids.length === 0);
	const setCount = (count: number) =>
		replaceBlock(clientId, withColumnCount(getBlock(clientId)!, count));

	return (
		<View style={{ paddingBottom: 8 }}>
			<InnerBlocks
				templateLock="all"
				allowedBlocks={ALLOWED_BLOCKS}
				orientation={ids.length === 1 ? 'vertical' : 'horizontal'}
				contentResizeMode="stretch"
				contentStyle={sizes}
				blockWidth={blockWidth + 2 * BLOCK_MARGIN}
				parentWidth={blockWidth}
			/>
			{isSelected && (
				<>
					<InspectorControls>
						<PanelBody title={__('Layout', 'layout-grid')}>
							<LayoutChoice count={ids.length} onChange={setCount} />
						</PanelBody>
					</InspectorControls>
					<BlockControls>
						<BlockVerticalAlignmentToolbar
							value={attributes.verticalAlignment as VerticalAlignment}
							onChange={(verticalAlignment) =>
								void updateBlockAttributes([clientId, ...ids], { verticalAlignment })
							}
						/>
					</BlockControls>
				</>
			)}
			{sheet && (
				<LayoutSheet
					isVisible={sheet === 'shown'}
					onChange={setCount}
					onClose={() => setSheet('closed')}
				/>
			)}
		</View>
	);
}

function useDevice() {
	const isMobile = useViewportMatch('small', '<');
	const isTablet = useViewportMatch('large', '<');
	return isMobile ? DEVICE_MOBILE : isTablet ? DEVICE_TABLET : DEVICE_DESKTOP;
}

/** Gives a grid without columns two, and asks whoever has just added it for their number. */
function useFirstLayout(
	{ clientId, isSelected }: BlockEditProps<GridAttributes>,
	isEmpty: boolean,
) {
	const derive = useDerivedAttributes(clientId);
	const [sheet, setSheet] = useState<'shown' | 'closed'>();
	const [isAsking] = useState(isEmpty && isSelected);
	const fill = useEvent(() => derive({}, { innerBlocks: getResizedColumns([], 2) }));
	useEffect(() => {
		if (isEmpty) {
			fill();
		}
	}, [fill, isEmpty]);
	useEffect(() => {
		const timer = isAsking ? setTimeout(() => setSheet('shown'), PICKER_DELAY) : undefined;
		return () => clearTimeout(timer);
	}, [isAsking]);
	return [sheet, setSheet] as const;
}
