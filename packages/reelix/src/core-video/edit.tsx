import { type BlockEditProps, useDerivedAttributes } from '@veltrane/block-editor';
import { VideoLayout, embedPage } from '@veltrane/block-library/media';
import { useEvent } from '@veltrane/compose';
import type { PickedMedia } from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useEffect } from 'react';
import { createReelixEmbedBlock } from '../embed';
import type { CoreVideoAttributes } from './attributes';
import { getHosting } from './hosting';
import { VideoPreview } from './preview';
import { ReelixCoreVideoSettings } from './settings';

export function ReelixCoreVideoEdit(props: BlockEditProps<CoreVideoAttributes>): ReactNode {
	const { attributes, onReplace, setAttributes } = props;
	const { align, caption, className } = attributes;
	const derive = useDerivedAttributes(props.clientId);
	const findGuid = useEvent(() => {
		const hosting = getHosting(attributes, attributes.src);
		if (!attributes.guid && hosting.guid) {
			derive(hosting);
		}
	});
	useEffect(findGuid, [findGuid]);

	const choose = (src: string, media?: PickedMedia) => {
		const hosting = getHosting(attributes, src, media);
		const isSame = hosting.guid ? hosting.guid === attributes.guid : src === attributes.src;
		setAttributes({
			...hosting,
			src,
			id: media?.id,
			...(!isSame && { poster: undefined, tracks: [], reelixTracks: [] }),
		});
	};
	return (
		<VideoLayout
			block={props}
			isEmpty={!attributes.src && !attributes.guid}
			texts={{
				invalidURL: __('Invalid URL.', 'zephra'),
				replace: __('Edit video', 'zephra'),
				settings: __('Settings', 'zephra'),
				describeCaption: (caption) =>
					caption
						? /* translators: accessibility text. %s: the caption. */
							sprintf(__('Video caption. %s', 'zephra'), caption)
						: __('Video caption. Empty', 'zephra'),
			}}
			onSelect={(media) => choose(media.url, media)}
			onSelectURL={(url) => {
				const embed =
					createReelixEmbedBlock({ attributes: { url, align, caption, className } }) ??
					embedPage(url, attributes);
				if (embed && onReplace) {
					onReplace([embed]);
				} else {
					choose(url);
				}
			}}
			settings={<ReelixCoreVideoSettings attributes={attributes} setAttributes={setAttributes} />}
		>
			{(isSelected) => <VideoPreview attributes={attributes} isSelected={isSelected} />}
		</VideoLayout>
	);
}
