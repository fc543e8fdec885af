import { InspectorControls, addMedia, store as blockEditorStore } from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import { PanelBody, SelectControl, ToggleControl } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type MediaRecord, getSizeOptions, getSizeURL } from '../../media/sizes';
import {
	ColumnsControl,
	type GalleryEditProps,
	GalleryFrame,
	LinkControl,
	useShownColumns,
} from '../frame';
import { LISTED_LINKS, limitColumns, listImages } from '../pictures';
import type { GalleryAttributes, ListedImage } from '../schema';
import { useRecords } from '../../media/records';
import { GalleryItem, type TileRequest } from './tile';

const SPACING = 15;

function pickRelevantMediaFiles(
	media: PickedMedia & Pick<MediaRecord, 'sizes'>,
	sizeSlug: string,
): ListedImage {
	const { alt = '', caption, id, link, url } = media;
	return {
		alt,
		caption,
		link,
		id: id ? String(id) : undefined,
		url: getSizeURL(media, sizeSlug) ?? url,
		fullUrl: getSizeURL(media, 'full'),
	};
}

/**
 * Returns a key for each tile, by which the tile stays with its picture when the order changes. A picture
 * that appears twice has two keys.
 */
function getKeys(images: readonly ListedImage[]): string[] {
	const counts = new Map<unknown, number>();
	return images.map(({ id, url }) => {
		const name = id ?? url;
		counts.set(name, (counts.get(name) ?? 0) + 1);
		return `${name} ${counts.get(name)}`;
	});
}

/** Returns the size of a tile. The tiles of an incomplete last row share the whole width. */
function getCell(index: number, count: number, columns: number) {
	const inRow = Math.min(columns, count - (index - (index % columns)));
	// Rounded down, because the last tile would move to the next row if the widths added up to more than
	// 100%.
	return { width: `${Math.floor(10000 / inRow) / 100}%`, padding: SPACING / 2 } as const;
}

/** Edits a gallery of the first generation, which lists its pictures in an attribute. */
export function GalleryEditV1(block: GalleryEditProps): ReactNode {
	const { attributes, clientId, isSelected, onFocus, setAttributes } = block;
	const { imageCrop, images } = attributes;
	const registry = useRegistry();
	const [selected, select] = useState<number | 'caption'>();
	const [wasSelected, setWasSelected] = useState(isSelected);
	if (wasSelected !== isSelected) {
		setWasSelected(isSelected);
		if (!isSelected) {
			select(undefined);
		}
	}
	const columns = useShownColumns(attributes.columns, images.length);

	/**
	 * Changes the list of pictures. The list is read from the store, because an upload may have ended since
	 * the last rendering.
	 */
	const update = (change: (images: ListedImage[]) => ListedImage[]) => {
		const now = registry
			.select(blockEditorStore)
			.getBlockAttributes(clientId) as GalleryAttributes | null;
		const next = now && change([...now.images]);
		if (now && next && !isShallowEqual(next, now.images)) {
			const isResized = next.length !== now.images.length;
			setAttributes({
				...listImages(next),
				...(isResized && { columns: limitColumns(now.columns, next.length) }),
			});
		}
	};
	const answer = useEvent((index: number, request: TileRequest) => {
		switch (request.type) {
			case 'select':
				select(index);
				return isSelected ? undefined : onFocus();
			case 'move':
				select(request.to);
				return update((list) => {
					list.splice(request.to, 0, ...list.splice(index, 1));
					return list;
				});
			case 'remove':
				select(undefined);
				return update((list) => list.filter((_, place) => place !== index));
			case 'change':
				return update((list) =>
					list.map((image, place) => (place === index ? { ...image, ...request.changes } : image)),
				);
		}
	});
	const keys = getKeys(images);
	return (
		<GalleryFrame
			block={block}
			isEmpty={images.length === 0}
			instructions={__('ADD MEDIA')}
			canAdd
			onAdd={(picked) =>
				update((list) =>
					addMedia(
						list,
						picked.map((media) => pickRelevantMediaFiles(media, attributes.sizeSlug)),
					),
				)
			}
			isCaptionSelected={isSelected && selected === 'caption'}
			onCaptionFocus={() => select('caption')}
		>
			{isSelected && <ListedSettings {...block} />}
			<View style={styles.grid}>
				{images.map((image, index) => (
					<View key={keys[index]} style={getCell(index, images.length, columns)}>
						<GalleryItem
							image={image}
							index={index}
							count={images.length}
							isCropped={imageCrop}
							isSelected={isSelected && selected === index}
							onRequest={answer}
						/>
					</View>
				))}
			</View>
		</GalleryFrame>
	);
}

function ListedSettings(block: GalleryEditProps): ReactNode {
	const { attributes, setAttributes } = block;
	const { imageCrop, images, linkTo, sizeSlug } = attributes;
	const idOnSite = (image: ListedImage) => mediumOf(image).onSite;
	const records = useRecords(images.map(idOnSite).filter(Boolean).join());
	const imageSizes = useSelect((select) => select(blockEditorStore).getSettings().imageSizes, []);
	const sizes = getSizeOptions([...records.values()], imageSizes);
	const setSize = (slug: string) =>
		setAttributes({
			sizeSlug: slug,
			images: images.map((image) => ({
				...image,
				url: getSizeURL(records.get(idOnSite(image)), slug) ?? image.url,
			})),
		});
	return (
		<InspectorControls>
			<PanelBody title={__('Settings')}>
				<ColumnsControl block={block} count={images.length} />
				<ToggleControl
					label={__('Crop images')}
					help={
						imageCrop ? __('Thumbnails are cropped to align.') : __('Thumbnails are not cropped.')
					}
					checked={imageCrop}
					onChange={(isOn) => setAttributes({ imageCrop: isOn })}
				/>
				<LinkControl
					value={linkTo}
					names={LISTED_LINKS}
					onChange={(kind) => setAttributes({ linkTo: kind })}
				/>
				{sizes.length > 0 && (
					<SelectControl
						label={__('Image size')}
						value={sizeSlug}
						options={sizes}
						hideCancelButton
						onChange={setSize}
					/>
				)}
			</PanelBody>
		</InspectorControls>
	);
}

const styles = StyleSheet.create({
	grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -SPACING / 2 },
});
