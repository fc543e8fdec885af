import {
	BlockControls,
	type BlockEditProps,
	ChildrenStyles,
	GlobalStylesContext,
	InnerBlocks,
	MediaUploadProgress,
	explainStop,
	offerUploadOptions,
	useDerivedAttributes,
	useGlobalStyles,
	useUploadState,
} from '@veltrane/block-editor';
import type { BlockTemplate } from '@veltrane/blocks';
import {
	Gradient,
	Icon,
	Image,
	ImageEditingButton,
	ToolbarButton,
	ToolbarGroup,
	useConvertUnitToMobile,
} from '@veltrane/components';
import { TOUCH_TARGET, createStyles, spacing } from '@veltrane/components/style';
import { SchemeAround } from '@veltrane/compose';
import { type MediaUploadPayload, requestImageFullscreenPreview } from '@veltrane/host';
import { __, perLocale } from '@veltrane/i18n';
import { image as imageIcon, replace, warning } from '@veltrane/icons';
import { isOnPhone } from '@veltrane/url';
import { type ReactNode, useMemo, useState } from 'react';
import { Platform, Pressable, StyleSheet, View } from 'react-native';
import type { CoverAttributes } from '../schema';
import {
	COVER_DEFAULT_HEIGHT,
	DEFAULT_FOCAL_POINT,
	IMAGE_BACKGROUND_TYPE,
	VIDEO_BACKGROUND_TYPE,
} from '../shared';
import type { Overlay } from './overlay';
import { SilentVideo } from './silent-video';
import type { MediaHandling } from './use-cover-media';

interface CoverCanvasProps extends BlockEditProps<CoverAttributes> {
	hasBlocks: boolean;
	media: MediaHandling;
	overlay: Overlay;
	/** Opens the list of sources for other media. */
	openSources: () => void;
}

const ON_DARK = { color: '#fff' };
const ON_LIGHT = { color: '#000' };

const getTemplate = perLocale((): BlockTemplate => [
	['core/paragraph', { align: 'center', placeholder: __('Write title…') }],
]);

/** The parts of a cover from back to front: its media, the overlay, its blocks, and buttons in a corner. */
export function CoverCanvas(props: CoverCanvasProps): ReactNode {
	const { attributes, blockWidth, isSelected, openSources } = props;
	const { allowedBlocks, backgroundType, minHeight, minHeightUnit, templateLock } = attributes;
	const styles = useStyles();
	// Only an empty cover gets a template. In a stored cover whose blocks are locked, a template would
	// replace these blocks.
	const [template] = useState(props.hasBlocks ? undefined : getTemplate());
	const ownStyle = useGlobalStyles();
	const { fontSize } = ownStyle;
	// The picture hides the background of the containers around the cover.
	const innerStyle = useMemo(() => ({ ...ownStyle, backgroundColor: undefined }), [ownStyle]);
	const height = useConvertUnitToMobile(
		minHeight || COVER_DEFAULT_HEIGHT,
		// The default height is in pixels, even if the attributes still name another unit.
		(minHeight && minHeightUnit) || 'px',
		{ fontSize: typeof fontSize === 'number' ? fontSize : undefined },
	);
	return (
		<View style={styles.cover}>
			{isSelected && backgroundType === VIDEO_BACKGROUND_TYPE && (
				<BlockControls group="other">
					<ToolbarGroup>
						<ToolbarButton title={__('Edit cover media')} icon={replace} onClick={openSources} />
					</ToolbarGroup>
				</BlockControls>
			)}
			<Background {...props} />
			<View pointerEvents="box-none" style={[styles.content, { minHeight: height }]}>
				<GlobalStylesContext value={innerStyle}>
					<ChildrenStyles value={attributes.isDark ? ON_DARK : ON_LIGHT}>
						<SchemeAround value={attributes.isDark ? 'dark' : 'light'}>
							<InnerBlocks
								{...{ allowedBlocks, blockWidth, templateLock }}
								template={template}
								templateInsertUpdatesSelection
							/>
						</SchemeAround>
					</ChildrenStyles>
				</GlobalStylesContext>
			</View>
			{isSelected && <View pointerEvents="none" style={styles.frame} />}
			<Corner {...props} />
		</View>
	);
}

function Background(props: CoverCanvasProps): ReactNode {
	const { attributes, clientId, isSelected, media } = props;
	const { alt, backgroundType, focalPoint = DEFAULT_FOCAL_POINT, id, url } = attributes;
	const write = useDerivedAttributes(clientId);
	const isImage = backgroundType === IMAGE_BACKGROUND_TYPE;
	const press = () => {
		if (!offerUploadOptions(id, url) && isImage && url) {
			requestImageFullscreenPreview(url);
		}
	};
	const takeThumbnail = ({ mediaUrl, state }: MediaUploadPayload) => {
		if (media.isUploadInProgress && isImage && isOnPhone(mediaUrl) && !state) {
			write({ url: mediaUrl }, { isNews: true });
		}
	};
	return (
		<Pressable
			accessible={!isSelected}
			// The first tap must reach the block list, which selects the block.
			pointerEvents={isSelected ? 'auto' : 'none'}
			disabled={!isSelected}
			onPress={press}
			style={StyleSheet.absoluteFill}
			testID="cover-background"
		>
			<MediaUploadProgress
				mediaId={id}
				coverUrl={url}
				onUpdateMediaProgress={takeThumbnail}
				// The overlay belongs to the content, because it would darken the progress bar above it.
				renderContent={() => (
					<>
						{url &&
							(isImage ? (
								<Image
									{...{ alt, focalPoint, url }}
									isUnderText
									width="100%"
									style={StyleSheet.absoluteFill}
								/>
							) : (
								<SilentVideo url={url} />
							))}
						<OverlayLayer {...props} />
					</>
				)}
			/>
		</Pressable>
	);
}

function OverlayLayer({ attributes, overlay }: CoverCanvasProps): ReactNode {
	const { dimRatio, isDark, overlayColor, url } = attributes;
	// A colour that the theme no longer has is replaced by one on which the cover's texts can be read.
	const { color = overlayColor && !isDark ? '#fff' : '#000', gradient } = overlay;
	return (
		<View
			pointerEvents="none"
			style={[
				StyleSheet.absoluteFill,
				{ opacity: url ? dimRatio / 100 : 1, backgroundColor: gradient ? undefined : color },
			]}
		>
			<Gradient gradientValue={gradient} style={StyleSheet.absoluteFill} />
		</View>
	);
}

function Corner({ attributes, isSelected, media, openSources }: CoverCanvasProps): ReactNode {
	const { backgroundType, id, url } = attributes;
	const styles = useStyles();
	const state = useUploadState(id, url);
	if (media.isUploadFailed) {
		return (
			// The message is in a corner: in the middle, where a screen reader taps a view, a text may cover
			// it.
			<Pressable
				accessible={isSelected}
				accessibilityRole="button"
				accessibilityLabel={explainStop(state)}
				pointerEvents={isSelected ? 'auto' : 'none'}
				onPress={() => offerUploadOptions(id, url)}
				style={styles.corner}
				testID="cover-upload-failed"
			>
				<View style={[styles.circle, styles.alarm]}>
					<Icon icon={warning} size={20} style={styles.icon} />
				</View>
			</Pressable>
		);
	}
	if (!isSelected || media.isUploadInProgress) {
		return null;
	}
	return url ? (
		backgroundType === IMAGE_BACKGROUND_TYPE && (
			<ImageEditingButton
				url={url}
				onSelectMediaUploadOption={media.selectEdited}
				openMediaOptions={openSources}
				pickerOptions={[media.clearOption]}
			/>
		)
	) : (
		<Pressable
			accessibilityRole="button"
			accessibilityLabel={__('Add image or video')}
			accessibilityHint={
				Platform.OS === 'ios'
					? __('Double tap to open Action Sheet to add image or video')
					: __('Double tap to open Bottom Sheet to add image or video')
			}
			onPress={openSources}
			style={styles.corner}
		>
			<View style={styles.circle}>
				<Icon icon={imageIcon} size={20} style={styles.icon} />
			</View>
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	cover: { overflow: 'hidden' },
	content: { justifyContent: 'center', padding: spacing.large },
	frame: { ...StyleSheet.absoluteFill, borderWidth: 2, borderColor: colors.accent },
	corner: {
		position: 'absolute',
		top: 0,
		right: 0,
		width: TOUCH_TARGET,
		height: TOUCH_TARGET,
		alignItems: 'center',
		justifyContent: 'center',
	},
	circle: { padding: 5, borderRadius: 15, backgroundColor: '#2e4453' },
	alarm: { backgroundColor: colors.danger },
	icon: { color: '#fff' },
}));
