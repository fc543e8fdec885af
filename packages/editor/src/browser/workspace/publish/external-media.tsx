import { isBlobURL } from '@veltrane/block-editor/blob-url';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import type { Block } from '@veltrane/blocks';
import {
	Button,
	Flex,
	Spinner,
	__unstableAnimatePresence as AnimatePresence,
	__unstableMotion as Motion,
} from '@veltrane/components/browser';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { getFilename, safeDecodeURI } from '@veltrane/url';
import { useState } from 'react';
import type { MediaUploadOptions, UploadedMedia } from '../../../media-upload';
import { useEditor, useEditorActions } from '../basics/use-editor';
import { useWork } from '../basics/use-work';
import { CheckPanel } from './check-panel';

type Upload = (options: MediaUploadOptions) => void;

const findExternalImages = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) => [
		...(block.name === 'core/image' && block.attributes.url && !block.attributes.id ? [block] : []),
		...findExternalImages(block.innerBlocks),
	]);

/**
 * The time limit for fetching a picture, in milliseconds. Without a limit, a server that never answers would
 * block the saving of the post forever.
 */
const LONGEST_FETCH = 60_000;

async function copyToSite(url: string, upload: Upload): Promise<UploadedMedia> {
	// The query makes the browser fetch the file again. The copy that an `img` has cached may lack the
	// headers without which scripts can't read it.
	const address = /^https?:[^?]*$/.test(url) ? `${url}?` : url;
	const response = await fetch(address, { signal: AbortSignal.timeout(LONGEST_FETCH) });
	if (!response.ok) throw new Error(response.statusText);
	const file = await response.blob();
	return new Promise((resolve, reject) =>
		upload({
			filesList: [file],
			// Only pictures are accepted: the address may lead to a page that only this user can see, but
			// everybody can see the media library.
			allowedTypes: ['image'],
			onFileChange([media]) {
				if (media && !isBlobURL(media.url)) resolve(media);
			},
			onError: reject,
		}),
	);
}

function getName(url: string): string {
	// Where the post itself holds the picture, its address is no name, but the whole picture.
	const name = /^https?:/i.test(url) ? getFilename(safeDecodeURI(url)) : undefined;
	return name ?? __('Image');
}

/** Offers to copy the post's pictures from other sites to the media library. */
export function ExternalMediaSuggestionPanel() {
	const registry = useRegistry();
	const { holdPost } = useEditorActions();
	const { selectBlock, updateBlockAttributes } = registry.dispatch(blockEditorStore);
	const { createErrorNotice } = registry.dispatch(noticesStore);
	const images = findExternalImages(useEditor((editor) => editor.getEditorBlocks()));
	const upload = useEditor(
		(_editor, _site, select) => select(blockEditorStore).getSettings().mediaUpload,
	) as Upload | undefined;
	// Uploaded pictures stay in this list, so that they can fade out.
	const [first] = useState(images);
	const shown = new Set([...first, ...images].map(({ clientId }) => clientId));
	const [isUploading, uploadAll] = useWork(() => {
		const uploads = images.map(async ({ clientId, attributes }) => {
			const { id, url } = await copyToSite(attributes.url, upload!);
			// The user may have chosen another picture in the meantime.
			if (registry.select(blockEditorStore).getBlockAttributes(clientId)?.url === attributes.url)
				updateBlockAttributes(clientId, { id, url });
		});
		// Readers can also see the pictures that can't be uploaded, so a failed upload doesn't stop the post
		// from being published.
		const work = Promise.allSettled(uploads).then((results) => {
			// Many sites let pages show their pictures, but not read them. Without a notice, the press would
			// seem to have done nothing.
			const failed = images.filter((_, index) => results[index]!.status === 'rejected');
			if (failed.length === 0) return;
			const names = new Set(failed.map(({ attributes }) => getName(attributes.url)));
			/* translators: %s: the name of a file. */
			const message = __('Error while uploading file %s to the media library.');
			createErrorNotice(sprintf(message, [...names].join(', ')), {
				id: 'external-media',
				type: 'snackbar',
			});
		});
		holdPost(work, { isUpload: true });
		return work;
	});
	return (
		upload &&
		images.length > 0 && (
			<CheckPanel initialOpen value={__('External media')}>
				<p>
					{__(
						'Upload external images to the Media Library. Images from different domains may load slowly, display incorrectly, or be removed unexpectedly.',
					)}
				</p>
				<Flex wrap justify="flex-start">
					{[...shown].map((clientId) => {
						const { url, alt } =
							images.find((image) => image.clientId === clientId)?.attributes ?? {};
						return (
							<AnimatePresence key={clientId}>
								{url && (
									<Motion exit={{ opacity: 0, scale: 0 }}>
										<Button
											className="editor-post-publish-panel__image"
											aria-label={__('Select image block.')}
											onClick={() => selectBlock(clientId)}
										>
											<img src={url} alt={alt} />
										</Button>
									</Motion>
								)}
							</AnimatePresence>
						);
					})}
					{/* A single button has both states. If another button replaced it, the focus would leave
					   the panel. */}
					<Button
						variant={isUploading ? undefined : 'primary'}
						aria-label={isUploading ? __('Uploading…') : undefined}
						aria-disabled={isUploading}
						onClick={uploadAll}
					>
						{isUploading ? <Spinner /> : __('Upload')}
					</Button>
				</Flex>
			</CheckPanel>
		)
	);
}
