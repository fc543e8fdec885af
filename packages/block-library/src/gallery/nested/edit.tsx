import { InnerBlocks, addMedia, store as blockEditorStore } from '@veltrane/block-editor';
import { createBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { type ReactNode, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useIsCaptionSelected } from '../../media/selection';
import { type GalleryEditProps, GalleryFrame, useShownColumns } from '../frame';
import { useRecords } from '../use-records';
import { surveyPictures, useHandDown } from './hand-down';
import { NestedSettings } from './settings';

const MARGIN = 8;
const LAYOUT = { type: 'default', alignments: [] };

function addImagesFromSelection(
	registry: Registry,
	clientId: string,
	picked: readonly PickedMedia[],
): void {
	if (picked.some(({ type }) => type && !type.startsWith('image'))) {
		registry
			.dispatch(noticesStore)
			.createErrorNotice(__('If uploading to a gallery all files need to be image formats'), {
				id: 'gallery-upload-invalid-file',
				type: 'snackbar',
			});
	}
	const blocks = registry.select(blockEditorStore).getBlocks(clientId);
	const added = (
		addMedia(
			blocks.map(({ attributes }) => attributes),
			picked,
		).slice(blocks.length) as PickedMedia[]
	).map(({ alt, caption, id, url }) =>
		createBlock('core/image', { id: id as number, url, caption, alt }),
	);
	if (added[0]) {
		const { replaceInnerBlocks, selectBlock } = registry.dispatch(blockEditorStore);
		replaceInnerBlocks(clientId, [...blocks, ...added]);
		void selectBlock(added[0].clientId);
	}
}

/** A gallery whose pictures are image blocks. */
export function NestedGalleryEdit({
	count,
	...block
}: GalleryEditProps & { count: number }): ReactNode {
	const { attributes, clientId, isSelected } = block;
	const registry = useRegistry();
	// Neither changes with a key stroke in a caption.
	const { idsOnSite, isUploading } = useSelect(
		(select) => surveyPictures(select(blockEditorStore).getBlocks(clientId)),
		[clientId],
	);
	// Asked for once when the last upload has ended, not after each.
	const [asked, setAsked] = useState(idsOnSite);
	if (!isUploading && asked !== idsOnSite) {
		setAsked(idsOnSite);
	}
	const records = useRecords(asked);
	useHandDown(clientId, records, idsOnSite);
	const numColumns = useShownColumns(attributes.columns, count);
	const grid = useMemo(() => ({ numColumns }), [numColumns]);
	const [width, setWidth] = useState(block.blockWidth);
	return (
		<GalleryFrame
			block={block}
			isEmpty={count === 0}
			instructions={__('Add media')}
			canAdd={!isUploading}
			onAdd={(picked) => addImagesFromSelection(registry, clientId, picked)}
			isCaptionSelected={useIsCaptionSelected(isSelected)}
			onCaptionFocus={block.onFocus}
		>
			{isSelected && <NestedSettings block={block} count={count} records={records} />}
			<View onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}>
				<InnerBlocks
					contentResizeMode="stretch"
					orientation="horizontal"
					renderAppender={false}
					gridProperties={grid}
					marginHorizontal={MARGIN}
					marginVertical={MARGIN}
					layout={LAYOUT}
					parentWidth={width + 2 * MARGIN}
				/>
			</View>
		</GalleryFrame>
	);
}
