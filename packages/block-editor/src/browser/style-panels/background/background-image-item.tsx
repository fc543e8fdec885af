import {
	DropZone,
	MenuItem,
	Spinner,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalTruncate as Truncate,
	VisuallyHidden,
} from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { getFilename } from '@veltrane/url';
import { isBlobURL } from '../../../media/blob-url';
import type { StyleTree } from '../../../styles/config/types';
import {
	type Background,
	hasBackgroundImageValue,
} from '../../../styles/supports/features/background';
import { MediaReplaceFlow } from '../../media/media-replace-flow';
import type { LibraryMedia } from '../../media/upload';
import { useMediaSources } from '../../media/use-media-sources';
import { withoutValues } from '../style-values';
import { type BackgroundImage, withImage } from './background-values';
import { useLatestUpload } from './use-latest-upload';

const CLASS = 'block-editor-global-styles-background-panel__inspector';
const ALLOWED_TYPES = ['image'];

const resetAllFilter = (attributes: StyleTree) => withoutValues(attributes, 'style.background');

export interface BackgroundItemProps {
	own: Background;
	inherited: Background;
	/** The image that is shown, with an address that the browser can load. */
	image: BackgroundImage;
	onChange: (background: Background) => void;
	isShownByDefault?: boolean;
	panelId?: string;
}

function BackgroundImageLabel({ title, url }: BackgroundImage) {
	const text = decodeEntities(title ?? '') || getFilename(url ?? '') || __('Add background image');
	return (
		<>
			{url && (
				<span aria-hidden className={`${CLASS}-image-indicator-wrapper has-image`}>
					<span
						className={`${CLASS}-image-indicator`}
						// The address is quoted, as it may contain blanks, brackets and quotes.
						style={{ backgroundImage: `url(${JSON.stringify(url)})` }}
					/>
				</span>
			)}
			<Truncate className={`${CLASS}-media-replace-title`}>{text}</Truncate>
			<VisuallyHidden>
				{url
					? /* translators: %s: the name of a picture. */ sprintf(__('Background image: %s'), text)
					: __('No background image selected')}
			</VisuallyHidden>
		</>
	);
}

/** The control in which the user chooses, uploads, drops or removes a background image. */
export function BackgroundImageControlItem({
	own,
	inherited,
	image,
	onChange,
	onLateImage,
	...item
}: BackgroundItemProps & { onLateImage?: (image: BackgroundImage) => void }) {
	const { createErrorNotice } = useDispatch(noticesStore);
	const { isUploading, onUploadStart, forgetUpload, hasViewGone } = useLatestUpload();
	const hasOwn = hasBackgroundImageValue({ background: own });
	const hasInherited = hasBackgroundImageValue({ background: inherited });

	function change(background: Background): void {
		forgetUpload();
		onChange(background);
	}
	const setImage = (backgroundImage?: 'none') => change({ ...own, backgroundImage });
	// With `useEvent`, an upload that ends later changes the latest style, so that it doesn't overwrite other
	// changes.
	const onSelect = useEvent((media?: Partial<LibraryMedia> & { type?: string }) => {
		if (!media?.url) return hasViewGone() ? undefined : setImage();
		if (isBlobURL(media.url)) return;
		if ((media.media_type || media.type) === 'image') {
			return hasViewGone() ? onLateImage?.(media) : change(withImage(own, media));
		}
		createErrorNotice(__('Only images can be used as a background image.'), { type: 'snackbar' });
	});
	const choice = { allowedTypes: ALLOWED_TYPES, accept: 'image/*', onSelect, onUploadStart };
	const { canUpload, takeFiles } = useMediaSources(choice);

	return (
		<ToolsPanelItem
			{...item}
			className="single-column block-editor-global-styles-background-panel__item"
			label={__('Background image')}
			hasValue={() => hasOwn}
			onDeselect={() => setImage()}
			resetAllFilter={resetAllFilter}
		>
			<div className={`${CLASS}-media-replace-container`}>
				<MediaReplaceFlow
					{...choice}
					mediaId={image.id}
					mediaURL={image.url}
					variant="secondary"
					name={
						<>
							<BackgroundImageLabel {...image} />
							{isUploading && <Spinner />}
						</>
					}
				>
					{({ onClose }) =>
						(hasOwn || hasInherited) && (
							<MenuItem
								onClick={() => {
									onClose();
									setImage(hasOwn ? undefined : 'none');
								}}
							>
								{hasOwn ? __('Reset ') : __('Remove')}
							</MenuItem>
						)
					}
				</MediaReplaceFlow>
				{canUpload && <DropZone label={__('Drop to upload')} onFilesDrop={takeFiles} />}
			</div>
		</ToolsPanelItem>
	);
}
