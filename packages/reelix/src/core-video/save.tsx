import { type BlockSaveProps, __unstableGetBlockProps as getBlockProps } from '@veltrane/blocks';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { getReelixUrl } from '../address/player-url';
import { getWidthStyle, onOwnLine, saveCaption } from '../saved-player';
import { type CoreVideoAttributes, playsInline } from './attributes';

export type Save = (props: BlockSaveProps<CoreVideoAttributes>) => ReactNode;

/**
 * Returns a `save` that writes a video with a GUID as the address of its player, and any other video as the
 * core does.
 */
export const withReelixSave =
	(savePlain: Save): Save =>
	(props) => {
		const { attributes } = props;
		const { align, caption, className, guid, maxWidth, reelixClassNames } = attributes;
		const url = getReelixUrl(guid, attributes);
		if (!url) {
			return savePlain({
				...props,
				attributes: { ...attributes, playsInline: playsInline(attributes) },
			});
		}
		const classes = clsx('vt-block-video', className, reelixClassNames, align && `align${align}`);
		return (
			<figure {...getBlockProps({ className: classes })}>
				<div className="vt-block-embed__wrapper" style={getWidthStyle(maxWidth)}>
					{onOwnLine(url)}
				</div>
				{saveCaption(caption)}
			</figure>
		);
	};
