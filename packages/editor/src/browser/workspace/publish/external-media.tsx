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
import { __ } from '@veltrane/i18n';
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

/** In milliseconds. A server that never answers would hold the post's saves for ever. */
const LONGEST_FETCH = 60_000;

async function copyToSite(url: string, upload: Upload): Promise<UploadedMedia> {
	// With a query it isn't the copy that an `img` has cached, which may lack the headers that reading it needs.
	const address = /^https?:[^?]*$/.test(url) ? `${url}?` : url;
	const response = await fetch(address, { signal: AbortSignal.timeout(LONGEST_FETCH) });
	if (!response.ok) throw new Error(response.statusText);
	const file = await response.blob();
	return new Promise((resolve, reject) =>
		upload({
			filesList: [file],
			// The address may be that of a page which only this user sees, and the library is for everybody.
			allowedTypes: ['image'],
			onFileChange([media]) {
				if (media && !isBlobURL(media.url)) resolve(media);
			},
			onError: reject,
		}),
	);
}

/** Offers to bring the pictures that lie on other sites into the media library. */
export function ExternalMediaSuggestionPanel() {
	const registry = useRegistry();
	const { holdPost } = useEditorActions();
	const { selectBlock, updateBlockAttributes } = registry.dispatch(blockEditorStore);
	const images = findExternalImages(useEditor((editor) => editor.getEditorBlocks()));
	const upload = useEditor(
		(_editor, _site, select) => select(blockEditorStore).getSettings().mediaUpload,
	) as Upload | undefined;
	// Those that were uploaded keep a place from which they fade away.
	const [first] = useState(images);
	const shown = new Set([...first, ...images].map(({ clientId }) => clientId));
	const [isUploading, uploadAll] = useWork(() => {
		const uploads = images.map(async ({ clientId, attributes }) => {
			const { id, url } = await copyToSite(attributes.url, upload!);
			// Another picture may have been chosen meanwhile.
			if (registry.select(blockEditorStore).getBlockAttributes(clientId)?.url === attributes.url)
				updateBlockAttributes(clientId, { id, url });
		});
		// Readers see also those that can't be brought: no press is taken back for them.
		const work = Promise.allSettled(uploads);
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
					{/* One button for both: the focus would leave the panel with it. */}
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
