import { InnerBlocks, store as blockEditorStore } from '@veltrane/block-editor';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useMemo, useState } from 'react';
import { View } from 'react-native';
import { useIsCaptionSelected } from '../../media/selection';
import { type GalleryEditProps, GalleryFrame, useShownColumns } from '../frame';
import { useRecords } from '../../media/records';
import { addImagesFromSelection } from './add-images';
import { surveyPictures, useHandDown } from './hand-down';
import { NestedSettings } from './settings';

const MARGIN = { horizontal: 8, vertical: 8 };
const LAYOUT = { type: 'default', alignments: [] };

/**
 * Returns the site's records of a gallery's pictures. Once the record of a new picture is there, the picture
 * gets the gallery's settings.
 */
export function useGalleryRecords(clientId: string) {
	// Neither value changes when the user types into a caption, so typing doesn't render the gallery.
	const { idsOnSite, isUploading } = useSelect(
		(select) => surveyPictures(select(blockEditorStore).getBlocks(clientId)),
		[clientId],
	);
	// The records are requested when the last upload has ended, not after each upload.
	const [asked, setAsked] = useState(idsOnSite);
	if (!isUploading && asked !== idsOnSite) {
		setAsked(idsOnSite);
	}
	const records = useRecords(asked);
	useHandDown(clientId, idsOnSite);
	return { records, idsOnSite, isUploading };
}

interface TilesProps {
	block: GalleryEditProps;
	count: number;
	/** The space around each tile. */
	margin?: typeof MARGIN;
}

export function Tiles({ block, count, margin = MARGIN }: TilesProps): ReactNode {
	const numColumns = useShownColumns(block.attributes.columns, count);
	const grid = useMemo(() => ({ numColumns }), [numColumns]);
	const [width, setWidth] = useState(block.blockWidth);
	return (
		<View onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}>
			<InnerBlocks
				contentResizeMode="stretch"
				orientation="horizontal"
				renderAppender={false}
				gridProperties={grid}
				marginHorizontal={margin.horizontal}
				marginVertical={margin.vertical}
				layout={LAYOUT}
				parentWidth={width + 2 * margin.horizontal}
			/>
		</View>
	);
}

/** Edits a gallery whose pictures are image blocks. */
export function NestedGalleryEdit({
	count,
	...block
}: GalleryEditProps & { count: number }): ReactNode {
	const { clientId, isSelected } = block;
	const registry = useRegistry();
	const { records, isUploading } = useGalleryRecords(clientId);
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
			<Tiles block={block} count={count} />
		</GalleryFrame>
	);
}
