import type { BlockEditProps } from '@veltrane/block-editor';
import { useDispatch } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { isLocalFileUrl } from '../address/files';
import { pickGUIDFromMedia } from '../address/guid';
import { buildReelixURL } from '../address/player-url';
import { DOMAIN, REELIX_VIDEO_ALLOWED_MEDIA_TYPES } from '../constants';
import type { ReelixAttributes } from './metadata';
import { OF_THE_VIDEO, beginUpload } from './uploads';

/**
 * Returns the handlers that give a block its first video, or another one, from picked media or a typed
 * address.
 */
export function useVideoSources({
	attributes,
	setAttributes,
}: Pick<BlockEditProps<ReelixAttributes>, 'attributes' | 'setAttributes'>) {
	const { createErrorNotice } = useDispatch(noticesStore);
	const isReplacing = Boolean(attributes.guid);
	const choose = (video: Partial<ReelixAttributes>) => {
		if (video.guid !== attributes.guid) {
			setAttributes({ ...OF_THE_VIDEO, title: undefined, description: undefined, ...video });
		}
	};
	return {
		allowedTypes: REELIX_VIDEO_ALLOWED_MEDIA_TYPES,
		onSelect(media: PickedMedia) {
			const { id, title, description } = media;
			const guid = pickGUIDFromMedia(media);
			if (isLocalFileUrl(media.url) && media.type) {
				setAttributes(beginUpload(attributes, media));
			} else if (guid) {
				choose({ guid, id, ...(isReplacing && { title, description }) });
			}
		},
		onSelectURL(text: string) {
			const { guid, url } = buildReelixURL(text);
			if (guid) {
				choose({ guid, ...(isReplacing && { src: url }) });
			} else {
				createErrorNotice(__('Invalid Reelix URL', DOMAIN));
			}
		},
	};
}
