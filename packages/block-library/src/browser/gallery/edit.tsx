import { BlockControls, store as blockEditorStore, privateApis } from '@veltrane/block-editor';
import { MediaPlaceholder, MediaReplaceFlow } from '@veltrane/block-editor/browser';
import { Spinner } from '@veltrane/components/browser';
import { useResizeObserver } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { gallery as icon } from '@veltrane/icons';
import { GalleryEdit } from '../../gallery/edit';
import { GalleryCaption, type GalleryEditProps } from '../../gallery/frame';
import { Tiles, useGalleryRecords } from '../../gallery/nested/edit';
import { unlock } from '../../lock-unlock';
import { useIsCaptionSelected } from '../../media/selection';
import { type BlockGap, getGapRule, getGaps } from './gap';
import { GallerySettings } from './settings';
import { useAddImages } from './use-add-images';
import './gallery.css';

const { useStyleOverride } = unlock<{ useStyleOverride: (override: { css: string }) => void }>(
	privateApis,
);

const IMAGES = { multiple: true, allowedTypes: ['image'], accept: 'image/*' } as const;

function GalleryGapStyle({ blockGap, clientId }: { blockGap: BlockGap; clientId: string }): null {
	useStyleOverride({ css: getGapRule(blockGap, clientId) });
	return null;
}

const PendingFiles = ({ urls }: { urls: readonly string[] }) =>
	urls.length > 0 && (
		<div role="status" aria-label={__('Uploading…')} className="vt-block-gallery__pending">
			{urls.map((url) => (
				<img key={url} src={url} alt="" />
			))}
			<Spinner />
		</div>
	);

function NestedEdit({ count, ...block }: GalleryEditProps & { count: number }) {
	const { attributes, clientId, isSelected } = block;
	const { add, pending } = useAddImages(clientId);
	const { records, idsOnSite } = useGalleryRecords(clientId);
	const isAmongGalleries = useSelect((select) => {
		const { getMultiSelectedBlockClientIds, getBlockName } = select(blockEditorStore);
		const selected = getMultiSelectedBlockClientIds();
		return selected.length > 0 && selected.every((id) => getBlockName(id) === 'core/gallery');
	}, []);
	const isCaptionSelected = useIsCaptionSelected(isSelected);
	const [measure, gap] = useResizeObserver();
	const choice = {
		...IMAGES,
		mediaIds: idsOnSite.split(',').filter(Boolean).map(Number),
		onSelect: add,
	};
	const labels = {
		title: __('Gallery'),
		instructions: __('Drag images, upload new ones or select files from your library.'),
	};
	if (count === 0) {
		return (
			<>
				<MediaPlaceholder {...choice} icon={icon} labels={labels} />
				<PendingFiles urls={pending} />
			</>
		);
	}

	const blockGap = (attributes.style as { spacing?: { blockGap?: BlockGap } } | undefined)?.spacing
		?.blockGap;
	const { row, column } = getGaps(blockGap);
	return (
		<div className="vt-block-gallery has-nested-images">
			{isSelected && (
				<GallerySettings
					block={block}
					count={count}
					records={records}
					isLoading={records.size === 0 && idsOnSite !== ''}
				/>
			)}
			{!isAmongGalleries && (
				<BlockControls group="other">
					<MediaReplaceFlow {...choice} name={__('Add')} />
				</BlockControls>
			)}
			<GalleryGapStyle blockGap={blockGap} clientId={clientId} />
			{/* An invisible box as wide and as high as the theme's gaps. The browser measures the box in
			   pixels, from which the margins of the tiles are calculated. */}
			<div className="vt-block-gallery__gap" style={{ width: column, height: row }}>
				{measure}
			</div>
			<Tiles
				block={block}
				count={count}
				margin={gap && { horizontal: gap.width / 2, vertical: gap.height / 2 }}
			/>
			<PendingFiles urls={pending} />
			<GalleryCaption block={block} isSelected={isCaptionSelected} onFocus={block.onFocus} />
			<MediaPlaceholder {...choice} labels={labels} disableMediaButtons />
		</div>
	);
}

/**
 * A gallery to which the user can add files and items of the media library. A gallery of the first
 * generation, whose pictures are no blocks, is edited as on the phone.
 */
export const BrowserGalleryEdit = (props: GalleryEditProps) => (
	<GalleryEdit {...props} Nested={NestedEdit} />
);
