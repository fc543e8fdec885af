import {
	type BlockEditProps,
	InspectorControls,
	MediaUpload,
	store as blockEditorStore,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useLayoutEffect, useState } from 'react';
import type { CoverAttributes } from './schema';
import { ALLOWED_MEDIA_TYPES } from './shared';
import { CoverCanvas } from './view/canvas';
import { CoverControls } from './view/controls';
import { getDarknessChanges } from './view/darkness';
import { useOverlay } from './view/overlay';
import { CoverPlaceholder } from './view/placeholder';
import { useCoverMedia } from './view/use-cover-media';

export function CoverEdit(props: BlockEditProps<CoverAttributes>): ReactNode {
	const { attributes, clientId, isSelected, onFocus, setAttributes } = props;
	const { customOverlayColor, overlayColor, url } = attributes;
	const media = useCoverMedia(props);
	const overlay = useOverlay(attributes, setAttributes);
	const [isMixing, setIsMixing] = useState(false);
	const hasBlocks = useSelect(
		(select) => select(blockEditorStore).getBlockCount(clientId) > 0,
		[clientId],
	);
	const isEmpty = !(hasBlocks || url || overlayColor || overlay.color || overlay.gradient);

	const write = useDerivedAttributes(clientId);
	useLayoutEffect(() => {
		const changes = getDarknessChanges(attributes, overlay.color, isEmpty);
		if (changes) write(changes);
	}, [attributes, overlay.color, isEmpty, write]);

	if (isEmpty || isMixing) {
		return (
			<CoverPlaceholder
				{...{ isMixing, onFocus }}
				customColor={customOverlayColor}
				onMixing={setIsMixing}
				onColor={overlay.setColor}
				onMedia={media.select}
			/>
		);
	}
	return (
		<MediaUpload
			allowedTypes={ALLOWED_MEDIA_TYPES}
			isReplacingMedia={Boolean(url)}
			onSelect={media.select}
			render={({ open, getMediaOptions }) => (
				<>
					{isSelected && getMediaOptions()}
					{isSelected && (
						<InspectorControls>
							<CoverControls {...{ attributes, media, setAttributes }} />
						</InspectorControls>
					)}
					<CoverCanvas {...props} {...{ hasBlocks, media, overlay }} openSources={open} />
				</>
			)}
		/>
	);
}
