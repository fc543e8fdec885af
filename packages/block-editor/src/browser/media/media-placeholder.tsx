import type { IconSource } from '@veltrane/components';
import { Button, DropZone, Flex, Placeholder } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type MediaChoice, useMediaSources } from './use-media-sources';
import './media.css';

type MediaPlaceholderProps = MediaChoice & {
	icon?: IconSource;
	labels: { title: string; instructions?: string };
	/** Leaves nothing of it but that files can be dropped on the element around it. */
	disableMediaButtons?: boolean;
	className?: string;
};

/** Stands where a block has no media yet: they are uploaded, dropped on it or taken from the library. */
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
