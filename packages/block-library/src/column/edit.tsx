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
import { spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect } from 'react';
import { View, type ViewStyle, useWindowDimensions } from 'react-native';
import type { VerticalAlignment } from '../columns/layout';
import { LayoutNote, WidthControl, useColumns, useWidthUnits } from '../columns/width-control';
import { BLOCK_MARGIN, EmptyContainer, getAppender, getBackground } from '../containers/frame';
import type { ColumnAttributes } from './index';

type Props = BlockEditProps<ColumnAttributes>;

const PLACES: Readonly<Record<string, ViewStyle['justifyContent']>> = {
	top: 'flex-start',
	center: 'center',
	bottom: 'flex-end',
};

export function ColumnEdit(props: Props): ReactNode {
	const { attributes, blockWidth, clientId, contentStyle, isSelected, style } = props;
	const hasBlocks = useSelect((select) => select(store).getBlockCount(clientId) > 0, [clientId]);
	useInheritedAlignment(props);
	const size = contentStyle?.[clientId];
	const place = attributes.verticalAlignment ?? 'top';
	const justifyContent = Object.hasOwn(PLACES, place) ? PLACES[place] : PLACES.top;
	const width = typeof size?.width === 'number' ? size.width : blockWidth;
	const background = getBackground(style);
	const innerWidth = width - 2 * background.padding;
	const isFullWidth = width === Math.floor(useWindowDimensions().width);
	return (
		<View style={{ flex: 1, justifyContent }}>
			{isSelected && <ColumnControls {...props} />}
			{isSelected || hasBlocks ? (
				<View
					style={[size, background, isSelected && hasBlocks && { marginBottom: spacing.small }]}
				>
					<InnerBlocks
						blockWidth={innerWidth + 2 * BLOCK_MARGIN}
						parentWidth={innerWidth}
						renderAppender={isSelected && getAppender(isFullWidth, hasBlocks)}
					/>
				</View>
			) : (
				<EmptyContainer style={size} />
			)}
		</View>
	);
}

/** A column that appears without an alignment takes that of all columns. */
function useInheritedAlignment({ attributes, clientId }: Props): void {
	const { getBlockAttributes, getBlockRootClientId } = useSelect(store);
	const derive = useDerivedAttributes(clientId);
	const inherit = useEvent(() => {
		const { verticalAlignment } = getBlockAttributes(getBlockRootClientId(clientId) ?? '') ?? {};
		if (verticalAlignment && !attributes.verticalAlignment) {
			derive({ verticalAlignment });
		}
	});
	useEffect(inherit, [inherit]);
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
