import { isBlobURL } from '@veltrane/block-editor/blob-url';
import { Button, Spinner } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type ReactNode, useEffect } from 'react';
import type { Sources } from '../tiled-gallery/addresses/sources';
import type { Picture } from '../tiled-gallery/picture';
import { getItemClassName, getLinkTarget, getPictureData } from '../tiled-gallery/save';
import { close, downChevron, leftChevron, rightChevron, upChevron } from './icons';

interface MediaRecord {
	alt_text?: string;
	link?: string;
	source_url?: string;
	media_details?: { width?: string | number; height?: string | number };
}

/** Adds the details that a picture lacks, if the site's media library has them. */
function useLibraryData(image: Picture, setAttributes: (changes: Picture) => void): void {
	const { id } = image;
	const record = useSelect(
		(select) => (id ? (select(coreStore).getMedia(id) as MediaRecord | undefined) : undefined),
		[id],
	);
	useEffect(() => {
		const known: Picture = {
			alt: record?.alt_text,
			height: Number(record?.media_details?.height),
			link: record?.link,
			url: record?.source_url,
			width: Number(record?.media_details?.width),
		};
		const lacking = Object.entries(known).filter(
			([key, value]) => value && !image[key as keyof Picture],
		);
		if (lacking.length > 0) {
			setAttributes(Object.fromEntries(lacking));
		}
	}, [image, record, setAttributes]);
}

const SMALL = { size: 'small', iconSize: 18 } as const;

interface ImageEditProps {
	image: Picture;
	sources: Sources;
	label: string;
	columns: number;
	imageFilter?: string;
	linkTo?: string;
	isSelected: boolean;
	showMovers: boolean;
	/** Undefined for the first picture. `onMoveForward` is undefined for the last picture. */
	onMoveBackward?: () => void;
	onMoveForward?: () => void;
	onRemove: () => void;
	onSelect: () => void;
	setAttributes: (changes: Picture) => void;
}

export function TiledGalleryImageEdit(props: ImageEditProps): ReactNode {
	const { columns, image, isSelected, onRemove } = props;
	useLibraryData(image, props.setAttributes);
	const isTransient = isBlobURL(image.url);
	const picture = (
		<>
			<img
				alt={image.alt}
				aria-label={props.label}
				{...getPictureData(image)}
				{...(isTransient ? { style: { backgroundImage: `url("${image.url}")` } } : props.sources)}
				tabIndex={0}
				onClick={isSelected ? undefined : props.onSelect}
				onKeyDown={({ key }) => isSelected && ['Backspace', 'Delete'].includes(key) && onRemove()}
			/>
			{isTransient && <Spinner />}
		</>
	);
	const states = { 'is-selected': isSelected, 'is-transient': isTransient };
	return (
		<figure className={clsx(getItemClassName(props.imageFilter), states)}>
			{props.showMovers && (
				<div className="tiled-gallery__item__move-menu">
					<Button
						{...SMALL}
						className="tiled-gallery__item__move-backward"
						icon={columns === 1 ? upChevron : leftChevron}
						label={__('Move image backward', 'zephra')}
						aria-disabled={!props.onMoveBackward}
						disabled={!isSelected}
						onClick={props.onMoveBackward}
					/>
					<Button
						{...SMALL}
						className="tiled-gallery__item__move-forward"
						icon={columns === 1 ? downChevron : rightChevron}
						label={__('Move image forward', 'zephra')}
						aria-disabled={!props.onMoveForward}
						disabled={!isSelected}
						onClick={props.onMoveForward}
					/>
				</div>
			)}
			<div className="tiled-gallery__item__inline-menu">
				<Button
					{...SMALL}
					className="tiled-gallery__item__remove"
					icon={close}
					label={__('Remove image', 'zephra')}
					disabled={!isSelected}
					onClick={onRemove}
				/>
			</div>
			{/* A link as in the saved markup, but without an address: a click must not leave the editor. */}
			{getLinkTarget(props.linkTo, image.url, image.link) ? <a>{picture}</a> : picture}
		</figure>
	);
}
