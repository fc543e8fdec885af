import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { image as imageIcon } from '@veltrane/icons';
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { FlexAlignType, ImageStyle, StyleProp, ViewStyle } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, fromLeft, spacing } from '../../style';
import { ImageEditingButton } from './image-editing-button';
import type { MediaEditOption } from './media-edit';
import { Picture } from './picture';
import { getBoxWidth, getImageWithFocalPointStyles } from './picture-size';
import type { ImageData, PictureLayout, Size } from './picture-size';
import { UploadProblem } from './upload-problem';
import { useNaturalSize } from './use-natural-size';

export interface ImageProps extends PictureLayout {
	url?: string;
	alt?: string;
	/** The horizontal alignment of the picture in its container. */
	align?: FlexAlignType;
	/** The style of the picture itself, for shapes such as round corners. */
	shapeStyle?: StyleProp<ImageStyle>;
	style?: StyleProp<ViewStyle>;
	isSelected?: boolean;
	/**
	 * Whether there is a text over the picture. The message that the picture is missing would disturb that
	 * text, so it isn't shown.
	 */
	isUnderText?: boolean;
	/** Whether the picture has a frame while it is selected. */
	highlightSelected?: boolean;
	/** Whether the picture has a button to edit or replace it while it is selected. */
	editButton?: boolean;
	isUploadInProgress?: boolean;
	isUploadFailed?: boolean;
	isUploadPaused?: boolean;
	/** The reason why the upload has stopped. Without this text, no reason is shown. */
	retryMessage?: string;
	retryIcon?: IconSource;
	shouldUseFastImage?: boolean;
	onImageDataLoad?: (image: ImageData) => void;
	onSelectMediaUploadOption?: (media: PickedMedia) => void;
	openMediaOptions?: () => void;
	mediaPickerOptions?: readonly MediaEditOption[];
}

/** A picture of a post, with the state of its upload and, while it is selected, a button that changes it. */
export function Image({
	url,
	alt,
	align,
	width,
	height,
	resizeMode,
	focalPoint,
	shapeStyle,
	style,
	isSelected = false,
	isUnderText = false,
	highlightSelected = true,
	editButton = true,
	isUploadInProgress = false,
	isUploadFailed = false,
	isUploadPaused = false,
	retryMessage,
	retryIcon,
	shouldUseFastImage,
	onImageDataLoad,
	onSelectMediaUploadOption,
	openMediaOptions,
	mediaPickerOptions,
}: ImageProps) {
	const styles = useStyles();
	const found = useNaturalSize(url, onImageDataLoad);
	const image = found ?? undefined;
	const [container, setContainer] = useState<Size>();
	const isStopped = isUploadFailed || isUploadPaused;
	const problem = isStopped ? retryMessage : undefined;

	return (
		<View
			style={[
				styles.container,
				height === '100%' && styles.filling,
				image && align && { alignItems: align },
				style,
			]}
			onLayout={({ nativeEvent: { layout } }) => {
				if (layout.width && layout.height) {
					setContainer({ width: layout.width, height: layout.height });
				}
			}}
		>
			<View
				accessible
				accessibilityRole="imagebutton"
				// Without a label, screen readers would name the picture after the problem that it shows.
				accessibilityLabel={alt || __('Image')}
				accessibilityHint={__('Double tap and hold to edit')}
				accessibilityState={{ disabled: !isSelected }}
				accessibilityValue={problem ? { text: problem } : undefined}
				style={[
					styles.box,
					{ width: getBoxWidth({ width, resizeMode }, image, container) },
					(focalPoint || height === '100%') && styles.filling,
				]}
			>
				{image ? (
					<Picture
						url={url}
						isCached={shouldUseFastImage}
						resizeMode={focalPoint ? 'stretch' : resizeMode}
						resizeMethod={focalPoint ? undefined : 'scale'}
						style={[
							// If the caller sets a height and a resize mode, the mode decides how the picture
							// fills that height. Otherwise the picture keeps its aspect ratio.
							!(resizeMode && height) && { aspectRatio: image.aspectRatio },
							focalPoint && getCroppedStyle(focalPoint, container, image),
							height !== undefined && { height },
							shapeStyle,
						]}
					/>
				) : (
					<View
						style={[
							styles.placeholder,
							focalPoint && styles.filling,
							height !== undefined && { height },
						]}
					>
						<Icon icon={imageIcon} size={40} style={styles.placeholderIcon} />
						{found === null && !problem && !isUnderText && (
							<Text style={styles.missing}>{alt || __('Image file not found.')}</Text>
						)}
					</View>
				)}
				{problem && (
					<UploadProblem
						message={problem}
						isPaused={isUploadPaused}
						retryIcon={retryIcon}
						style={styles.veil}
					/>
				)}
				{isSelected && highlightSelected && <View style={styles.frame} />}
			</View>
			{editButton && isSelected && !isUploadInProgress && (
				<ImageEditingButton
					url={image && !isStopped ? url : undefined}
					onSelectMediaUploadOption={onSelectMediaUploadOption}
					openMediaOptions={openMediaOptions}
					pickerOptions={mediaPickerOptions}
				/>
			)}
		</View>
	);
}

function getCroppedStyle(
	focalPoint: PictureLayout['focalPoint'],
	container: Size | undefined,
	image: Size,
): ImageStyle {
	const {
		left,
		resizeMode: _,
		...style
	} = getImageWithFocalPointStyles(focalPoint, container, image);
	return {
		position: 'absolute',
		width: '100%',
		height: container?.height,
		...style,
		...(typeof left === 'number' && fromLeft(left)),
	};
}

const useStyles = createStyles((colors) => ({
	container: { flexGrow: 1 },
	box: { overflow: 'hidden' },
	filling: { height: '100%' },
	placeholder: {
		height: 200,
		alignItems: 'center',
		justifyContent: 'center',
		backgroundColor: colors.well,
	},
	placeholderIcon: { color: colors.icon },
	missing: {
		paddingHorizontal: spacing.large,
		fontSize: fontSize.small,
		textAlign: 'center',
		color: colors.secondaryText,
	},
	veil: { backgroundColor: colors.veil },
	frame: {
		position: 'absolute',
		width: '100%',
		height: '100%',
		borderWidth: 2,
		borderColor: colors.accent,
	},
}));
