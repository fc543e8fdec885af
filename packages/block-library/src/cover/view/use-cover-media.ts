import { type BlockEditProps, useUploadState } from '@veltrane/block-editor';
import { areSameMedium, mediumOf } from '@veltrane/block-editor/uploads';
import type { MediaEditOption } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import type { CoverAttributes } from '../schema';
import { type CoverMedia, attributesFromMedia } from '../shared';

/** The state of a cover's media, and the functions that change them. */
export interface MediaHandling {
	isUploadInProgress: boolean;
	isUploadFailed: boolean;
	select: (media: CoverMedia) => void;
	/** Takes the picture that the host's image editor returned. Its description is kept. */
	selectEdited: (media: CoverMedia) => void;
	clear: () => void;
	/** The same action as `clear`, for the menu on a picture. */
	clearOption: MediaEditOption;
}

export function useCoverMedia({
	attributes: { alt, dimRatio, id, url },
	setAttributes,
}: BlockEditProps<CoverAttributes>): MediaHandling {
	const registry = useRegistry();
	const state = useUploadState(id, url);
	// A file on the phone that the stored post refers to counts as failed, until the host reports its upload.
	const [leftover, setLeftover] = useState(mediumOf({ id, url }).file?.id && url);

	const select = useEvent((media: CoverMedia) => {
		const background = attributesFromMedia(media);
		if (!background) {
			return;
		}
		setLeftover(undefined);
		setAttributes({
			...background,
			alt: media.alt || (areSameMedium(media, { id, url }) ? alt : undefined),
			focalPoint: undefined,
			useFeaturedImage: undefined,
			isDark: true,
			// An opaque overlay would hide the media that were just chosen.
			dimRatio: dimRatio === 100 ? 50 : dimRatio,
		});
	});
	const clear = () => {
		setAttributes({ focalPoint: undefined, hasParallax: undefined, id: undefined, url: undefined });
		registry.dispatch('core/edit-post')?.closeGeneralSidebar();
	};
	return {
		isUploadInProgress: state === 'uploading',
		isUploadFailed: state === 'idle' ? Boolean(url) && url === leftover : state !== 'uploading',
		select,
		selectEdited: (edited) => select({ ...edited, alt: edited.alt || alt }),
		clear,
		clearOption: {
			value: 'clearMedia',
			label: __('Clear Media'),
			separated: true,
			onPress: clear,
		},
	};
}
