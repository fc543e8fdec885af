import {
	Caption,
	MediaUploadProgress,
	getCaptionText,
	offerUploadOptions,
} from '@veltrane/block-editor';
import { Icon, type IconSource, Image } from '@veltrane/components';
import { requestImageFullscreenPreview } from '@veltrane/host';
import { __, isRTL, sprintf } from '@veltrane/i18n';
import { arrowLeft, arrowRight, warning } from '@veltrane/icons';
import { type ReactNode, memo, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { hasText } from '../../media/markup';
import type { ListedImage } from '../schema';

/** The changes that a tile can request from its gallery. */
export type TileRequest =
	| { type: 'select' | 'remove' }
	| { type: 'move'; to: number }
	| { type: 'change'; changes: ListedImage };

interface GalleryItemProps {
	image: ListedImage;
	index: number;
	count: number;
	isCropped: boolean;
	isSelected: boolean;
	onRequest: (index: number, request: TileRequest) => void;
}

const HEIGHT = 150;

/**
 * A picture of a gallery with its caption. While the picture is selected, buttons to move and change it are
 * shown.
 */
export const GalleryItem = memo(function GalleryItem({
	image,
	index,
	count,
	isCropped,
	isSelected,
	onRequest,
}: GalleryItemProps): ReactNode {
	const { caption, id, url } = image;
	const ask = (request: TileRequest) => onRequest(index, request);
	const [isTyping, setIsTyping] = useState(false);
	if (isTyping && !isSelected) {
		setIsTyping(false);
	}
	const press = () => {
		ask({ type: 'select' });
		setIsTyping(false);
		if (!offerUploadOptions(id, url) && isSelected && !isTyping && url) {
			requestImageFullscreenPreview(url);
		}
	};
	/* translators: 1: the place of a picture, 2: how many there are. */
	const position = sprintf(__('image %1$d of %2$d in gallery'), index + 1, count);
	/* translators: accessibility text. %s: the caption. */
	const label = hasText(caption)
		? `${position}. ${sprintf(__('Image caption. %s'), getCaptionText(caption))}`
		: position;
	const [backward, forward] = isRTL() ? [arrowRight, arrowLeft] : [arrowLeft, arrowRight];
	const mover = (to: number) =>
		to >= 0 && to < count ? () => ask({ type: 'move', to }) : undefined;
	return (
		<View style={styles.tile}>
			<MediaUploadProgress
				mediaId={id}
				coverUrl={url}
				renderContent={(upload) => (
					<>
						<TouchableWithoutFeedback
							accessible={!isSelected}
							accessibilityLabel={label}
							accessibilityRole="imagebutton"
							onPress={press}
						>
							<View>
								<Image
									{...upload}
									url={url}
									alt={position}
									height={HEIGHT}
									resizeMode={isCropped ? 'cover' : 'contain'}
									isSelected={isSelected}
									retryIcon={warning}
									mediaPickerOptions={[
										{
											value: 'removeImage',
											label: __('Remove'),
											separated: true,
											onPress: () => ask({ type: 'remove' }),
										},
									]}
									onSelectMediaUploadOption={(edited) =>
										ask({
											type: 'change',
											changes: {
												id: String(edited.id),
												url: edited.url,
												link: edited.link,
												fullUrl: undefined,
											},
										})
									}
								/>
							</View>
						</TouchableWithoutFeedback>
						{isSelected && !upload.isUploadInProgress && (
							<View style={styles.movers}>
								<GalleryButton
									icon={backward}
									label={__('Move Image Backward')}
									onPress={mover(index - 1)}
								/>
								<View style={styles.separator} />
								<GalleryButton
									icon={forward}
									label={__('Move Image Forward')}
									onPress={mover(index + 1)}
								/>
							</View>
						)}
						{/* The caption stays while the user types, even if an upload begins: the last letters
						   may still arrive. */}
						{(isTyping || (!upload.isUploadInProgress && !upload.isUploadFailed)) &&
							(isSelected || hasText(caption)) && (
								<ScrollView
									nestedScrollEnabled
									keyboardShouldPersistTaps="handled"
									bounces={false}
									style={[styles.band, isSelected && styles.compactBand]}
								>
									<Caption
										inlineToolbar
										isSelected={isSelected && isTyping}
										value={caption}
										placeholder={isSelected ? __('Add caption') : ''}
										placeholderTextColor="#dcdcde"
										style={styles.caption}
										onChange={(html) => ask({ type: 'change', changes: { caption: html } })}
										onFocus={() => {
											ask({ type: 'select' });
											setIsTyping(true);
										}}
									/>
								</ScrollView>
							)}
					</>
				)}
			/>
		</View>
	);
});

interface GalleryButtonProps {
	icon: IconSource;
	label: string;
	/** Undefined if the button is disabled. */
	onPress?: () => void;
}

const GalleryButton = ({ icon, label, onPress }: GalleryButtonProps): ReactNode => (
	<Pressable
		accessibilityRole="button"
		accessibilityLabel={label}
		disabled={!onPress}
		onPress={onPress}
		hitSlop={{ top: 7, bottom: 7 }}
		style={({ pressed }) => [styles.button, pressed && styles.pressed]}
	>
		<Icon icon={icon} size={15} style={{ color: onPress ? '#f6f7f7' : '#8e9196' }} />
	</Pressable>
);

const styles = StyleSheet.create({
	tile: { height: HEIGHT, overflow: 'hidden' },
	movers: {
		position: 'absolute',
		top: 7,
		start: 7,
		flexDirection: 'row',
		alignItems: 'center',
		borderRadius: 15,
		backgroundColor: '#2e4453',
	},
	separator: { width: StyleSheet.hairlineWidth, height: 20, backgroundColor: '#8e9196' },
	button: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
	pressed: { opacity: 0.7 },
	band: {
		position: 'absolute',
		bottom: 0,
		start: 0,
		end: 0,
		maxHeight: HEIGHT,
		padding: 4,
		backgroundColor: '#0006',
	},
	compactBand: { bottom: 2, start: 2, end: 2, maxHeight: HEIGHT - 47 },
	caption: { fontSize: 12, color: '#fff', backgroundColor: 'transparent' },
});
