import { Icon, UploadProblemLine } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { MediaId } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { audio } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Platform, Pressable, Text, TouchableWithoutFeedback, View } from 'react-native';
import Video from 'react-native-video';
import { offerUploadOptions } from '../uploads/upload-of-view';
import { parseAudioUrl } from './parse-audio-url';
import { usePlayback } from './use-playback';

interface AudioPlayerProps {
	attributes: { id?: MediaId; src?: string };
	isUploadInProgress?: boolean;
	isUploadFailed?: boolean;
	isSelected?: boolean;
}

/** A row with the name of an audio file and either the state of its upload or a button that plays it. */
export function AudioPlayer({
	attributes: { id, src },
	isUploadInProgress = false,
	isUploadFailed = false,
	isSelected = false,
}: AudioPlayerProps): ReactNode {
	const styles = useStyles();
	const { play, player } = usePlayback(src, {
		title: __('Problem opening the audio'),
		noApp: __('No application can handle this request.'),
	});
	const { title, extension } = parseAudioUrl(src ?? '');
	const isBusy = isUploadInProgress || isUploadFailed;
	const subtitle = isUploadInProgress
		? __('Uploading…')
		: /* translators: follows the type of a file, such as "MP3". */
			extension + __('audio file');
	return (
		<TouchableWithoutFeedback
			accessible={!isSelected}
			disabled={!isSelected}
			onPress={() => offerUploadOptions(id, src)}
		>
			<View style={styles.row}>
				<View style={styles.circle}>
					<Icon icon={audio} size={24} style={isBusy ? styles.busyIcon : styles.icon} />
				</View>
				<View style={styles.texts}>
					<Text style={styles.title}>{title}</Text>
					{isUploadFailed ? (
						<UploadProblemLine
							message={__('Failed to insert audio file. Please tap for options.')}
						/>
					) : (
						<Text style={styles.subtitle}>{subtitle}</Text>
					)}
				</View>
				{!isBusy && (
					<Pressable
						accessibilityRole="button"
						accessibilityLabel={__('Audio Player')}
						accessibilityHint={__('Double tap to listen the audio file')}
						hitSlop={8}
						onPress={play}
						style={styles.button}
					>
						<Text style={styles.buttonText}>{__('OPEN')}</Text>
					</Pressable>
				)}
				{Platform.OS === 'ios' && <Video {...player} source={{ uri: src }} style={styles.unseen} />}
			</View>
		</TouchableWithoutFeedback>
	);
}

const useStyles = createStyles((colors) => ({
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		gap: 16,
		paddingVertical: 12,
		paddingHorizontal: 16,
		borderRadius: 4,
		backgroundColor: colors.well,
	},
	circle: {
		width: 37,
		height: 37,
		alignItems: 'center',
		justifyContent: 'center',
		borderRadius: 18.5,
		backgroundColor: colors.fill,
	},
	icon: { color: colors.secondaryText },
	busyIcon: { color: colors.outline },
	texts: { flex: 1, alignItems: 'flex-start', marginTop: Platform.OS === 'ios' ? -1 : -2 },
	title: { fontSize: 17, color: colors.heading },
	subtitle: { fontSize: 12, color: colors.secondaryText },
	button: {
		paddingVertical: 8,
		paddingHorizontal: 16,
		borderRadius: 500,
		backgroundColor: colors.fill,
	},
	buttonText: { fontSize: 14, fontWeight: '500', color: colors.accent },
	unseen: { position: 'absolute', width: 0, height: 0 },
}));
