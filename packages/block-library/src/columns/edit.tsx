import {
	BlockControls,
	type BlockEditProps,
	BlockVariationPicker,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	announceLostColumns,
	store,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { PanelBody, RangeControl, alignmentHelpers } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { BLOCK_MARGIN, getBackground } from '../containers/frame';
import type { ColumnsAttributes } from './index';
import {
	type VerticalAlignment,
	calculateContainerWidth,
	getColumnsInRow,
	getContentWidths,
} from './layout';
import { getVariations } from './variations';
import { LayoutNote, WidthControl, useColumns, useWidthUnits } from './width-control';
import { withColumnCount } from './widths';

type Props = BlockEditProps<ColumnsAttributes>;

/** The sheet from which the block was chosen has to go first. */
const PICKER_DELAY = 100;

export function ColumnsEdit(props: Props): ReactNode {
	const { attributes, blockWidth, clientId, isSelected, style } = props;
	const registry = useRegistry();
	const columns = useColumns(clientId);
	const { ids, widths } = columns;

	const background = getBackground(style);
	const width = blockWidth - 2 * background.padding;
	const inRow = getColumnsInRow(width, ids.length);
	const fontSize = typeof style?.fontSize === 'number' ? style.fontSize : undefined;
	const sizes = useMemo(
		() =>
			Object.fromEntries(
				getContentWidths(width, widths, fontSize).map((size, index) => [ids[index]!, size]),
			),
		[ids, widths, width, fontSize],
	);

	const setCount = (count: number) => {
		const before = registry.select(store).getBlocks(clientId);
		const after = withColumnCount(before, count, attributes.verticalAlignment);
		registry.dispatch(store).replaceInnerBlocks(clientId, after);
		announceLostColumns(registry, before, after);
	};
	const addColumn = useEvent(() => setCount(ids.length + 1));
	const marginHorizontal = alignmentHelpers.isFullWidth(attributes.align) ? 12 : 0;
	const renderAppender = useCallback(
		() => (
			<View style={{ marginHorizontal }}>
				<InnerBlocks.ButtonBlockAppender onAddBlock={addColumn} />
			</View>
		),
		[addColumn, marginHorizontal],
	);

	return (
		<View style={background}>
			{isSelected && <ColumnsControls {...props} columns={columns} setCount={setCount} />}
			<View style={isSelected && { marginBottom: spacing.small }}>
				<InnerBlocks
					orientation={inRow > 1 ? 'horizontal' : 'vertical'}
					contentResizeMode="stretch"
					contentStyle={sizes}
					blockWidth={width + 2 * BLOCK_MARGIN}
					parentWidth={calculateContainerWidth(width, inRow)}
					renderAppender={isSelected && renderAppender}
				/>
			</View>
			<FirstLayout {...props} />
		</View>
	);
}

interface ColumnsControlsProps extends Props {
	columns: ReturnType<typeof useColumns>;
	setCount: (count: number) => void;
}

function ColumnsControls({
	attributes,
	clientId,
	columns,
	setCount,
}: ColumnsControlsProps): ReactNode {
	const { updateBlockAttributes } = useDispatch(store);
	const units = useWidthUnits();
	const { ids } = columns;
	return (
		<>
			<InspectorControls>
				<PanelBody title={__('Columns Settings')}>
					<RangeControl
						type="stepper"
						label={__('Number of columns')}
						value={ids.length}
						min={1}
						max={ids.length + 1}
						onChange={setCount}
					/>
					{ids.map((id, index) => (
						<WidthControl
							key={id}
							{...{ columns, index, units }}
							/* translators: %d: the number of a column. */
							label={sprintf(__('Column %d'), index + 1)}
							settingLabel={__('Width')}
						/>
					))}
				</PanelBody>
				<LayoutNote />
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
	);
}

/** Gives a block without columns two, and offers other layouts while nothing could be lost by them. */
function FirstLayout({ attributes, clientId, isSelected }: Props): ReactNode {
	const derive = useDerivedAttributes(clientId);
	const [picker, setPicker] = useState<'shown' | 'closed'>();
	const isBlank = useSelect(
		(select) => {
			const { getBlockCount, getBlockOrder } = select(store);
			return getBlockOrder(clientId).every((id) => getBlockCount(id) === 0);
		},
		[clientId],
	);
	const { getBlockCount } = useSelect(store);
	const begin = useEvent(() => {
		// A redo or a paste brings its columns along: nobody asks for a layout then.
		if (getBlockCount(clientId) > 0) return undefined;
		derive({}, { innerBlocks: withColumnCount([], 2, attributes.verticalAlignment) });
		return isSelected ? setTimeout(() => setPicker('shown'), PICKER_DELAY) : undefined;
	});
	useEffect(() => {
		const timer = begin();
		return () => clearTimeout(timer);
	}, [begin]);
	// The host can undo and redo, and others can write, while the sheet is open.
	if (picker === 'shown' && !isBlank) {
		setPicker('closed');
	}
	return (
		picker && (
			<BlockVariationPicker
				clientId={clientId}
				variations={getVariations()}
				isVisible={picker === 'shown'}
				onClose={() => setPicker('closed')}
			/>
		)
	);
}
