import {
	BlockControls,
	type BlockEditProps,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	store,
	useFirstLayout,
} from '@veltrane/block-editor';
import { PanelBody } from '@veltrane/components';
import { useViewportMatch } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useMemo } from 'react';
import { View } from 'react-native';
import type { VerticalAlignment } from '../column';
import { COLUMN } from '../names';
import { BLOCK_MARGIN, getColumnWidth } from '../column/width';
import { DEVICE_DESKTOP, DEVICE_MOBILE, DEVICE_TABLET, type Placements } from '../devices';
import { getDefaultPlacements, getResizedColumns } from './column-count';
import type { GridAttributes } from './index';
import { VariationControl } from './variation-control';
import { GRID_VARIATIONS, type GridVariation } from './variations';
import {
	withColumnAttributes,
	withColumns,
	withUpdateAlignment,
	withUpdateColumns,
} from './wrappers';

const ALLOWED_BLOCKS = [COLUMN];

interface GridProps extends BlockEditProps<GridAttributes> {
	columns: number;
	updateColumns: (previousCount: number, newCount: number, attributes: Placements) => void;
	updateAlignment: (verticalAlignment: string | undefined) => void;
}

function Grid(props: GridProps): ReactNode {
	const { attributes, blockWidth, clientId, columns, isSelected } = props;
	// Only the ids are selected, so that the grid isn't rendered anew when text is typed into a column.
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
	const layouts = useFirstLayout(props, () => getResizedColumns([], 2));
	const choice = {
		variations: GRID_VARIATIONS,
		onChange: ({ innerBlocks: { length } }: GridVariation) =>
			props.updateColumns(columns, length, getDefaultPlacements(length)),
	};
	const current = GRID_VARIATIONS.find(({ innerBlocks }) => innerBlocks.length === columns);

	return (
		<View style={{ paddingBottom: 8 }}>
			<InnerBlocks
				templateLock="all"
				allowedBlocks={ALLOWED_BLOCKS}
				orientation={columns === 1 ? 'vertical' : 'horizontal'}
				contentResizeMode="stretch"
				contentStyle={sizes}
				blockWidth={blockWidth + 2 * BLOCK_MARGIN}
				parentWidth={blockWidth}
			/>
			{isSelected && (
				<>
					<InspectorControls>
						<PanelBody title={__('Layout', 'layout-grid')}>
							<VariationControl.Inner {...choice} selected={current?.name} />
						</PanelBody>
					</InspectorControls>
					<BlockControls>
						<BlockVerticalAlignmentToolbar
							value={attributes.verticalAlignment as VerticalAlignment}
							onChange={props.updateAlignment}
						/>
					</BlockControls>
				</>
			)}
			{layouts && <VariationControl {...choice} {...layouts} hasLeftButton />}
		</View>
	);
}

export const LayoutGridEdit = withUpdateAlignment()(
	withUpdateColumns()(withColumns()(withColumnAttributes()<GridProps>(Grid))),
);

function useDevice() {
	const isMobile = useViewportMatch('small', '<');
	const isTablet = useViewportMatch('large', '<');
	return isMobile ? DEVICE_MOBILE : isTablet ? DEVICE_TABLET : DEVICE_DESKTOP;
}
