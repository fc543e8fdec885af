import {
	type BlockEditProps,
	InspectorControls,
	MEDIA_TYPE_VIDEO,
	MediaPlaceholder,
	MediaUpload,
	offerUploadOptions,
} from '@veltrane/block-editor';
import { PanelBody } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { useDispatch } from '@veltrane/data/react';
import type { MediaId, PickedMedia } from '@veltrane/host';
import { video as icon } from '@veltrane/icons';
import { store as noticesStore } from '@veltrane/notices';
import { isOnPhone } from '@veltrane/url';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { CaptionedMedia } from './captioned-media';
import { isWebAddress } from './is-web-address';
import { ReplaceButton } from './replace-button';
import { useIsJustInserted } from './selection';

interface VideoLayoutProps {
	block: Omit<BlockEditProps<{ id?: MediaId; src?: string }>, 'setAttributes'>;
	isEmpty: boolean;
	texts: {
		invalidURL: string;
		replace: string;
		settings: string;
		describeCaption: (caption?: string) => string;
	};
	onSelect: (media: PickedMedia) => void;
	/** Called with the typed address if it is a web address. */
	onSelectURL: (url: string) => void;
	/** The rows of the block's settings. */
	settings: ReactNode;
	/** Renders the video. The video doesn't count as selected while its caption is selected. */
	children: (isSelected: boolean) => ReactNode;
}

const ALLOWED_MEDIA_TYPES = [MEDIA_TYPE_VIDEO];

/**
 * All parts of a video block around the video itself, both for ordinary videos and for those of a video
 * service.
 */
export function VideoLayout({ block, texts, ...props }: VideoLayoutProps): ReactNode {
	const { attributes, clientId, isSelected } = block;
	const styles = useStyles();
	const { createErrorNotice } = useDispatch(noticesStore);
	const isJustInserted = useIsJustInserted(clientId, isSelected);
	const sources = {
		allowedTypes: ALLOWED_MEDIA_TYPES,
		onSelect: props.onSelect,
		onSelectURL: (url: string) =>
			isWebAddress(url) ? props.onSelectURL(url) : createErrorNotice(texts.invalidURL),
	};
	if (props.isEmpty) {
		return (
			<MediaPlaceholder
				{...sources}
				icon={icon}
				onFocus={block.onFocus}
				autoOpenMediaUpload={isJustInserted}
			/>
		);
	}
	return (
		<CaptionedMedia
			block={block}
			describeCaption={texts.describeCaption}
			onPress={() => offerUploadOptions(attributes.id, attributes.src)}
		>
			{(isCaptionSelected) => (
				<>
					<MediaUpload
						{...sources}
						isReplacingMedia
						render={({ open, getMediaOptions }) => (
							<>
								{isSelected && getMediaOptions()}
								{!isCaptionSelected && <ReplaceButton title={texts.replace} onClick={open} />}
							</>
						)}
					/>
					{isSelected && (
						<InspectorControls>
							<PanelBody title={texts.settings}>{props.settings}</PanelBody>
						</InspectorControls>
					)}
					{props.children(isSelected && !isCaptionSelected)}
					{isSelected && !isOnPhone(attributes.src) && <View style={styles.outline} />}
				</>
			)}
		</CaptionedMedia>
	);
}

const useStyles = createStyles((colors) => ({
	outline: {
		position: 'absolute',
		inset: 0,
		zIndex: 3,
		borderWidth: 2,
		borderColor: colors.accent,
		pointerEvents: 'none',
	},
}));
