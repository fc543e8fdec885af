import type { IconSource } from '@veltrane/components';
import { Button, DropZone, Flex, Placeholder } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type MediaChoice, useMediaSources } from './use-media-sources';
import './media.css';

type MediaPlaceholderProps = MediaChoice & {
	icon?: IconSource;
	labels: { title: string; instructions?: string };
	/** Shows no buttons, only a drop zone for files on the element around the placeholder. */
	disableMediaButtons?: boolean;
	className?: string;
};

/**
 * Shown in a block that has no media yet. The user can upload files, drop them here, or choose media from the
 * library.
 */
export function MediaPlaceholder(props: MediaPlaceholderProps) {
	const { icon, labels, disableMediaButtons, onToggleFeaturedImage, className } = props;
	const { canUpload, dialogs, takeFiles, openFiles, openLibrary } = useMediaSources(props);
	const dropZone = canUpload && <DropZone onFilesDrop={takeFiles} />;
	if (disableMediaButtons) return dropZone;
	return (
		<div className={clsx('block-editor-media-placeholder', className)}>
			<Placeholder icon={icon} label={labels.title} instructions={labels.instructions}>
				<Flex wrap justify="flex-start">
					{canUpload && (
						<Button variant="primary" onClick={openFiles}>
							{__('Upload')}
						</Button>
					)}
					<Button variant="secondary" onClick={openLibrary}>
						{__('Media Library')}
					</Button>
					{onToggleFeaturedImage && (
						<Button variant="secondary" onClick={onToggleFeaturedImage}>
							{__('Use featured image')}
						</Button>
					)}
				</Flex>
			</Placeholder>
			{dropZone}
			{dialogs}
		</div>
	);
}
