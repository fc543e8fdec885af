import { Icon, type IconSource } from '@veltrane/components';
import { TOUCH_TARGET, createStyles } from '@veltrane/components/style';
import type { PickedMedia } from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { plusCircleFilled } from '@veltrane/icons';
import { type ReactNode, useContext } from 'react';
import { ActivityIndicator, type GestureResponderEvent, Pressable, View } from 'react-native';
import { useBlockEditContext } from '../edit-context';
import { IsInPage } from '../edit-context/is-in-page';
import { addMedia } from './add-media';
import { getPlaceholderTexts } from './media-types';
import { type MediaSelection, MediaUpload } from './media-upload';
import { PlaceholderAction, PlaceholderTitle } from './placeholder-texts';

export type MediaPlaceholderProps = MediaSelection & {
	allowedTypes?: readonly string[];
	/** Texts to show instead of the default ones for the allowed types of media. */
	labels?: { title?: string; instructions?: string };
	icon?: IconSource;
	onSelectURL?: (url: string) => void;
	/** Called before the list of media sources is shown. */
	onFocus?: (event: GestureResponderEvent) => void;
	/** Whether picked media are added to those in `value`. Each medium is included only once. */
	addToGallery?: boolean;
	value?: readonly PickedMedia[];
	autoOpenMediaUpload?: boolean;
	__experimentalOnlyMediaLibrary?: boolean;
	/** Whether a button for adding more media is rendered, instead of the placeholder of an empty block. */
	isAppender?: boolean;
	/** Whether the button of `isAppender` is hidden. */
	disableMediaButtons?: boolean;
	/** With "no-block-outline", the placeholder of a selected block has no frame, as the block has one. */
	className?: string;
	height?: number;
	backgroundColor?: string;
	hideContent?: boolean;
	children?: ReactNode;
};

const TOUCH_AREA = { top: 22, bottom: 22, left: 22, right: 22 };

function getSelection(props: MediaPlaceholderProps): MediaSelection {
	const { addToGallery, value = [] } = props;
	if (!props.multiple) {
		return { onSelect: props.onSelect };
	}
	const { onSelect } = props;
	return {
		multiple: true,
		onSelect: addToGallery ? (media) => onSelect?.(addMedia(value, media)) : onSelect,
	};
}

/**
 * The content of a block that has no media yet, with a button to add them. With `isAppender`, only a button
 * that adds more media.
 */
export function MediaPlaceholder(props: MediaPlaceholderProps): ReactNode {
	const { allowedTypes = [], labels = {}, icon, isAppender, height, backgroundColor } = props;
	const { isSelected } = useBlockEditContext();
	const isInPage = useContext(IsInPage);
	const styles = useStyles();
	if (isAppender && props.disableMediaButtons) {
		return null;
	}
	const texts = getPlaceholderTexts(allowedTypes);
	const title = labels.title ?? texts.title;
	// On a web page, the visible text is the label: users of voice control say the words that they see.
	const emptyLabel = isInPage
		? undefined
		: /* translators: accessibility text. %s: the kind of media, such as "Image". */
			sprintf(__('%s block. Empty'), title);
	return (
		<MediaUpload
			{...getSelection(props)}
			allowedTypes={allowedTypes}
			onSelectURL={props.onSelectURL}
			isReplacingMedia={false}
			autoOpen={props.autoOpenMediaUpload}
			__experimentalOnlyMediaLibrary={props.__experimentalOnlyMediaLibrary}
			render={({ open, getMediaOptions, isWaiting }) => {
				const button = {
					accessibilityLabel: isAppender ? texts.instructions : emptyLabel,
					accessibilityHint: texts.hint,
					accessibilityRole: 'button',
					accessibilityState: { busy: isWaiting },
					// What is above the button keeps its own touches: the colours of a cover, the pictures of a gallery.
					hitSlop: isAppender || props.children ? { ...TOUCH_AREA, top: 0 } : TOUCH_AREA,
					onPress: (event: GestureResponderEvent) => {
						props.onFocus?.(event);
						open();
					},
				} as const;
				return (
					<View
						style={[
							styles.frame,
							height !== undefined && { height },
							backgroundColor !== undefined && { backgroundColor },
							isAppender && styles.appender,
						]}
					>
						{getMediaOptions()}
						{!props.hideContent &&
							(isAppender ? (
								<Pressable {...button} style={styles.appenderButton}>
									{isWaiting ? (
										<ActivityIndicator style={styles.waiting} />
									) : (
										<Icon
											icon={plusCircleFilled}
											size={24}
											style={styles.icon}
											testID="media-placeholder-appender-icon"
										/>
									)}
								</Pressable>
							) : (
								<>
									<PlaceholderTitle icon={icon}>{title}</PlaceholderTitle>
									{props.children}
									<Pressable
										{...button}
										style={({ pressed }) => [styles.button, pressed && styles.pressed]}
									>
										{isWaiting ? (
											<ActivityIndicator />
										) : (
											<PlaceholderAction>
												{labels.instructions ?? texts.instructions}
											</PlaceholderAction>
										)}
									</Pressable>
								</>
							))}
						{isSelected && !isAppender && !props.className?.includes('no-block-outline') && (
							<View pointerEvents="none" style={styles.outline} />
						)}
					</View>
				);
			}}
		/>
	);
}

const useStyles = createStyles((colors) => ({
	frame: {
		minHeight: 142,
		padding: 12,
		alignItems: 'center',
		justifyContent: 'center',
		borderRadius: 4,
		backgroundColor: colors.well,
	},
	appender: { minHeight: 0, height: 'auto', padding: 0 },
	icon: { color: colors.icon },
	button: { minHeight: TOUCH_TARGET, justifyContent: 'center' },
	pressed: { opacity: 0.5 },
	waiting: { height: 24 },
	appenderButton: { alignSelf: 'stretch', alignItems: 'center', padding: 12 },
	outline: {
		position: 'absolute',
		inset: 0,
		borderWidth: 2,
		borderRadius: 4,
		borderColor: colors.accent,
	},
}));
