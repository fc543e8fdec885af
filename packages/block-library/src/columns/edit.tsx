import {
	BlockControls,
	type BlockEditProps,
	BlockVariationPicker,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	IsInPage,
	OnBackground,
	announceBlock,
	announceLostColumns,
	getBackground,
	store,
	useFirstLayout,
} from '@veltrane/block-editor';
import { PanelBody, RangeControl, alignmentHelpers } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useDispatch, useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useCallback, useContext, useMemo } from 'react';
import { View, type ViewStyle } from 'react-native';
import { getFlexBasis } from '../column/index';
import { BLOCK_MARGIN } from '../containers/frame';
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

export function ColumnsEdit(props: Props): ReactNode {
	const { attributes, blockWidth, clientId, isSelected, style } = props;
	const registry = useRegistry();
	const columns = useColumns(clientId);
	const { ids, widths } = columns;
	const isInPage = useContext(IsInPage);

	const background = getBackground(style);
	const width = blockWidth - 2 * background.padding;
	const inRow = isInPage ? ids.length : getColumnsInRow(width, ids.length);
	const fontSize = typeof style?.fontSize === 'number' ? style.fontSize : undefined;
	const sizes = useMemo(() => {
		// A browser lays columns out by the widths that are saved, as the site does.
		const all = isInPage
			? widths.map((own) => ({ flexBasis: getFlexBasis(own) }) as ViewStyle)
			: getContentWidths(width, widths, fontSize);
		return Object.fromEntries(all.map((size, index) => [ids[index]!, size]));
	}, [ids, widths, width, fontSize, isInPage]);

	const setCount = (count: number) => {
		const before = registry.select(store).getBlocks(clientId);
		const after = withColumnCount(before, count, attributes.verticalAlignment);
		registry.dispatch(store).replaceInnerBlocks(clientId, after);
		announceLostColumns(registry, before, after);
	};
	const addColumn = useEvent(() => {
		setCount(ids.length + 1);
		announceBlock(registry, registry.select(store).getBlockOrder(clientId).at(-1)!);
	});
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
			<View style={isSelected && !isInPage && { marginBottom: spacing.small }}>
				<OnBackground style={style}>
					<InnerBlocks
						orientation={inRow > 1 ? 'horizontal' : 'vertical'}
						contentResizeMode="stretch"
						contentStyle={sizes}
						blockWidth={width + 2 * BLOCK_MARGIN}
						parentWidth={calculateContainerWidth(width, inRow)}
						renderAppender={isSelected && renderAppender}
					/>
				</OnBackground>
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

/** Gives a new block two columns, and offers other layouts. */
function FirstLayout(props: Props): ReactNode {
	const layouts = useFirstLayout(props, () =>
		withColumnCount([], 2, props.attributes.verticalAlignment),
	);
	return (
		layouts && (
			<BlockVariationPicker clientId={props.clientId} variations={getVariations()} {...layouts} />
		)
	);
}
