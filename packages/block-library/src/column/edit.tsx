import {
	BlockControls,
	type BlockEditProps,
	BlockVerticalAlignmentToolbar,
	InnerBlocks,
	InspectorControls,
	IsInPage,
	OnBackground,
	getBackground,
	store,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { PanelBody } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useEffect } from 'react';
import { View, type ViewStyle, useWindowDimensions } from 'react-native';
import type { VerticalAlignment } from '../columns/layout';
import { LayoutNote, WidthControl, useColumns, useWidthUnits } from '../columns/width-control';
import { BLOCK_MARGIN, EmptyContainer, getAppender } from '../containers/frame';
import type { ColumnAttributes } from './index';

type Props = BlockEditProps<ColumnAttributes>;

const PLACES: Readonly<Record<string, ViewStyle['justifyContent']>> = {
	top: 'flex-start',
	center: 'center',
	bottom: 'flex-end',
};

export function ColumnEdit(props: Props): ReactNode {
	const { attributes, blockWidth, clientId, contentStyle, isSelected, style } = props;
	const isInPage = useContext(IsInPage);
	const hasBlocks = useSelect((select) => select(store).getBlockCount(clientId) > 0, [clientId]);
	const size = contentStyle?.[clientId];
	const rowAlignment = useRowAlignment(props);
	const place = attributes.verticalAlignment ?? rowAlignment ?? 'top';
	const justifyContent = Object.hasOwn(PLACES, place) ? PLACES[place] : PLACES.top;
	const width = typeof size?.width === 'number' ? size.width : blockWidth;
	const background = getBackground(style);
	const innerWidth = width - 2 * background.padding;
	const isFullWidth = width === Math.floor(useWindowDimensions().width);
	const roomForAppender = isSelected && hasBlocks && !isInPage && { marginBottom: spacing.small };
	return (
		<View style={{ flex: 1, justifyContent }}>
			{isSelected && <ColumnControls {...props} />}
			{isSelected || hasBlocks ? (
				<View style={[size, background, roomForAppender]}>
					<OnBackground style={style}>
						<InnerBlocks
							blockWidth={innerWidth + 2 * BLOCK_MARGIN}
							parentWidth={innerWidth}
							renderAppender={isSelected && getAppender(isFullWidth, hasBlocks)}
						/>
					</OnBackground>
				</View>
			) : (
				<EmptyContainer style={size} />
			)}
		</View>
	);
}

/**
 * Returns the vertical alignment of the row of columns. A column that is added without an alignment gets it
 * as its own.
 */
function useRowAlignment({ attributes, clientId }: Props): string | undefined {
	const { wasBlockJustInserted } = useSelect(store);
	const verticalAlignment = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockRootClientId } = select(store);
			const row = getBlockAttributes(getBlockRootClientId(clientId) ?? '');
			return row?.verticalAlignment as string | undefined;
		},
		[clientId],
	);
	const derive = useDerivedAttributes(clientId);
	const inherit = useEvent(() => {
		// A column that was read with the post stays as it was saved.
		const isAdded = [undefined, 'inserter_menu'].some((source) =>
			wasBlockJustInserted(clientId, source),
		);
		if (isAdded && verticalAlignment && !attributes.verticalAlignment) {
			derive({ verticalAlignment });
		}
	});
	useEffect(inherit, [inherit]);
	return verticalAlignment;
}

function ColumnControls({ attributes, clientId, setAttributes }: Props): ReactNode {
	const parentId = useSelect(
		(select) => select(store).getBlockRootClientId(clientId) ?? '',
		[clientId],
	);
	const columns = useColumns(parentId);
	const units = useWidthUnits();
	return (
		<>
			<BlockControls>
				<BlockVerticalAlignmentToolbar
					value={attributes.verticalAlignment as VerticalAlignment}
					onChange={(verticalAlignment) => setAttributes({ verticalAlignment })}
				/>
			</BlockControls>
			<InspectorControls>
				<PanelBody title={__('Settings')}>
					<WidthControl
						{...{ columns, units }}
						index={columns.ids.indexOf(clientId)}
						label={__('Width')}
					/>
				</PanelBody>
				<LayoutNote />
			</InspectorControls>
		</>
	);
}
