import { type BlockEditProps, InnerBlocks, RichText } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useEnter, useMerge, useReplace, useSplit } from './hooks';
import { IndentUI } from './indent-ui';
import { ListItemMarker, useMarkerWidth } from './marker';
import type { ListItemAttributes } from './index';

const MARGIN = 12;

const styles = StyleSheet.create({
	item: { marginHorizontal: MARGIN },
	line: { flexDirection: 'row' },
	text: { flex: 1 },
	nestedLists: { marginTop: 14 },
});

export function ListItemEdit({
	attributes,
	blockWidth,
	clientId,
	mergeBlocks,
	onReplace,
	setAttributes,
	style,
}: BlockEditProps<ListItemAttributes> & { blockWidth: number }): ReactNode {
	const { content, placeholder } = attributes;
	const markerWidth = useMarkerWidth(clientId, style);
	// The markers of nested items are aligned with the text of this item.
	const indent = markerWidth - MARGIN;
	// An estimate of the text's width, which is right for most items. The other items are rendered again when
	// their text has been measured.
	const [width, setWidth] = useState(blockWidth - 2 * MARGIN - markerWidth);
	const hasNestedLists = useSelect(
		(select) => select(store).getBlockCount(clientId) > 0,
		[clientId],
	);
	return (
		<View style={styles.item}>
			<IndentUI clientId={clientId} />
			<View style={styles.line}>
				<ListItemMarker clientId={clientId} style={style} width={markerWidth} />
				<View
					style={styles.text}
					onLayout={({ nativeEvent }) => setWidth(Math.floor(nativeEvent.layout.width))}
				>
					<RichText
						identifier="content"
						tagName="p"
						value={content}
						deleteEnter
						style={style}
						onChange={(value) => setAttributes({ content: value })}
						onEnter={useEnter(clientId)}
						onSplit={useSplit(clientId)}
						onMerge={useMerge(clientId, mergeBlocks)}
						onReplace={useReplace(clientId, onReplace)}
						placeholder={placeholder || __('List')}
						containerWidth={width}
					/>
				</View>
			</View>
			{hasNestedLists && (
				<View style={[styles.nestedLists, { marginStart: indent }]}>
					<InnerBlocks
						blockWidth={blockWidth - 2 * MARGIN - indent}
						marginHorizontal={0}
						renderAppender={false}
					/>
				</View>
			)}
		</View>
	);
}
