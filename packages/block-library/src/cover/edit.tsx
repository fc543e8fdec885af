import {
	type BlockEditProps,
	InspectorControls,
	MediaUpload,
	store as blockEditorStore,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { type ReactNode, useLayoutEffect, useState } from 'react';
import type { CoverAttributes } from './schema';
import { ALLOWED_MEDIA_TYPES } from './shared';
import { CoverCanvas } from './view/canvas';
import { CoverControls } from './view/controls';
import { getDarknessChanges } from './view/darkness';
import { useOverlay, useOverlayReader } from './view/overlay';
import { CoverPlaceholder } from './view/placeholder';
import { useCoverMedia } from './view/use-cover-media';

export function CoverEdit(props: BlockEditProps<CoverAttributes>): ReactNode {
	const { attributes, clientId, isSelected, onFocus } = props;
	const { customOverlayColor, url } = attributes;
	const [isMixing, setIsMixing] = useState(false);
	const hasBlocks = useSelect(
		(select) => select(blockEditorStore).getBlockCount(clientId) > 0,
		[clientId],
	);
	const readOverlay = useOverlayReader();
	const judge = (cover: CoverAttributes) => {
		const { color, gradient } = readOverlay(cover);
		const isEmpty = !(hasBlocks || cover.url || cover.overlayColor || color || gradient);
		return { isEmpty, darkness: getDarknessChanges(cover, color, isEmpty) };
	};

	// The cover's darkness is written together with the change that causes it. Otherwise redo would restore
	// the change without the darkness. It is written even if it stays: a change of other attributes than before
	// begins an undo step, and a colour that is mixed may be dark only for a moment.
	const setAttributes = useEvent((changes: Partial<CoverAttributes>) => {
		const next = { ...attributes, ...changes };
		const { isDark, className } = { ...next, ...judge(next).darkness };
		props.setAttributes({ ...changes, isDark, className });
	});
	const media = useCoverMedia({ ...props, setAttributes });
	const overlay = useOverlay(attributes, setAttributes);

	const { darkness, isEmpty } = judge(attributes);
	const write = useDerivedAttributes(clientId);
	useLayoutEffect(() => {
		if (darkness) write(darkness);
	});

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
