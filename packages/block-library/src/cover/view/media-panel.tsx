import { type ParamListBase, useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { MediaUpload, blockSettingsScreens } from '@veltrane/block-editor';
import {
	BottomSheet,
	Chevron,
	type FocalPoint,
	type FocalPointSettings,
	Icon,
	Image,
	PanelBody,
	TextControl,
	ToggleControl,
} from '@veltrane/components';
import { createStyles, fromLeft, spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { plus } from '@veltrane/icons';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { CoverAttributes } from '../schema';
import { ALLOWED_MEDIA_TYPES, DEFAULT_FOCAL_POINT, IMAGE_BACKGROUND_TYPE } from '../shared';
import { SilentVideo } from './silent-video';
import type { MediaHandling } from './use-cover-media';

export interface CoverSettingsProps {
	attributes: CoverAttributes;
	setAttributes: (attributes: Partial<CoverAttributes>) => void;
	media: MediaHandling;
}

const PREVIEW_HEIGHT = 150;
const MARK_SIZE = 32;

/** The settings of a cover's picture or video or, without media, a button for adding some. */
export function MediaPanel(props: CoverSettingsProps): ReactNode {
	const { attributes, media, setAttributes } = props;
	const { backgroundType, focalPoint = DEFAULT_FOCAL_POINT, hasParallax, url } = attributes;
	const styles = useStyles();
	// The function must stay the same, because the focal point's screen keeps calling the function that it
	// was opened with.
	const setFocalPoint = useEvent(({ x, y }: FocalPoint) =>
		setAttributes({ focalPoint: { x: Number(x), y: Number(y) } }),
	);
	return (
		<PanelBody title={__('Media')}>
			<MediaUpload
				allowedTypes={ALLOWED_MEDIA_TYPES}
				isReplacingMedia={Boolean(url)}
				onSelect={media.select}
				render={({ open, getMediaOptions }) => (
					<>
						{getMediaOptions()}
						{url ? (
							<Preview key={url} {...props} url={url} openSources={open} />
						) : (
							<TextControl
								label={__('Add image or video')}
								accessibilityLabel={__('Add image or video')}
								labelStyle={styles.add}
								leftAlign
								onPress={open}
							/>
						)}
					</>
				)}
			/>
			{url ? (
				<>
					<CoverFocalPointCell
						{...{ focalPoint, url }}
						disabled={hasParallax}
						onFocalPointChange={setFocalPoint}
					/>
					{backgroundType === IMAGE_BACKGROUND_TYPE && (
						<ToggleControl
							label={__('Fixed background')}
							checked={hasParallax}
							onChange={(isOn) =>
								setAttributes({
									hasParallax: isOn,
									focalPoint: isOn ? undefined : DEFAULT_FOCAL_POINT,
								})
							}
						/>
					)}
					<TextControl
						label={__('Clear Media')}
						labelStyle={styles.clear}
						leftAlign
						onPress={media.clear}
					/>
				</>
			) : null}
		</PanelBody>
	);
}

/** Shows the whole picture or video, with a mark on the focal point. */
function Preview({
	attributes: { backgroundType, focalPoint = DEFAULT_FOCAL_POINT, hasParallax },
	media,
	openSources,
	url,
}: CoverSettingsProps & { url: string; openSources: () => void }): ReactNode {
	const styles = useStyles();
	const [aspectRatio, setAspectRatio] = useState<number>();
	const isLoaded = aspectRatio !== undefined;
	const shape = aspectRatio ?? 1;
	return (
		// The limit can't be on the inner view: phones take its height from the width before the limit.
		<View style={[styles.preview, { maxWidth: shape * PREVIEW_HEIGHT }]}>
			<View style={{ aspectRatio: shape }}>
				{backgroundType === IMAGE_BACKGROUND_TYPE ? (
					<Image
						url={url}
						width="100%"
						height={isLoaded ? undefined : PREVIEW_HEIGHT}
						isSelected={isLoaded}
						highlightSelected={false}
						isUploadFailed={media.isUploadFailed}
						isUploadInProgress={media.isUploadInProgress}
						mediaPickerOptions={[media.clearOption]}
						onImageDataLoad={(image) => setAspectRatio(image.aspectRatio)}
						onSelectMediaUploadOption={media.selectEdited}
						openMediaOptions={openSources}
					/>
				) : (
					<SilentVideo url={url} isStill onShape={setAspectRatio} />
				)}
				{isLoaded && !hasParallax && (
					<View
						pointerEvents="none"
						style={[
							styles.mark,
							fromLeft(`${focalPoint.x * 100}%` as const),
							{ top: `${focalPoint.y * 100}%` },
						]}
					>
						<Icon icon={plus} size={MARK_SIZE} style={styles.markIcon} />
					</View>
				)}
			</View>
		</View>
	);
}

function CoverFocalPointCell({
	disabled,
	...settings
}: FocalPointSettings & { disabled: boolean }): ReactNode {
	const styles = useStyles();
	const { navigate } = useNavigation<StackNavigationProp<ParamListBase>>();
	return (
		<BottomSheet.Cell
			label={__('Edit focal point')}
			leftAlign
			disabled={disabled}
			disabledStyle={styles.dimmed}
			showLockIcon={false}
			onPress={() => navigate(blockSettingsScreens.focalPoint, settings)}
		>
			<Chevron />
		</BottomSheet.Cell>
	);
}

const useStyles = createStyles((colors) => ({
	add: { color: colors.accent },
	clear: { color: colors.danger },
	preview: { alignSelf: 'center', width: '100%', marginVertical: spacing.small },
	mark: { position: 'absolute', margin: -MARK_SIZE / 2 },
	markIcon: { color: '#fff' },
	dimmed: { opacity: 0.45 },
}));
