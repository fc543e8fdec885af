import { earlierVersion, __unstableGetBlockProps as getBlockProps } from '@veltrane/blocks';
import { clsx } from 'clsx';
import { getReelixUrl } from '../address/player-url';
import { getWidthStyle, onOwnLine, saveCaption } from '../saved-player';
import { isVideoFramePosterEnabled } from '../service/connection';
import { SAVED_CAPTION, metadata } from './metadata';

/** The earlier version of the block, whose saved markup contains the player's address. */
export const figureVersion = earlierVersion({
	attributes: { ...metadata.attributes, caption: SAVED_CAPTION },
	supports: { align: true, anchor: true },
	save({ attributes }) {
		const { align, caption, guid, maxWidth, posterData } = attributes;
		const playsOnHover = isVideoFramePosterEnabled() && posterData.previewOnHover;
		const url = getReelixUrl(guid, {
			...attributes,
			...(playsOnHover && { autoplay: true, muted: true }),
		});
		const className = clsx('vt-block-zephra-reelix zephra-reelix-player', align && `align${align}`);
		return (
			<figure {...getBlockProps({ className, style: getWidthStyle(maxWidth) })}>
				{url && <div className="zephra-reelix-player__wrapper">{onOwnLine(url)}</div>}
				{saveCaption(caption)}
			</figure>
		);
	},
});
