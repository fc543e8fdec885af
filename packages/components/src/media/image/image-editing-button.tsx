import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { Platform, Pressable, View } from 'react-native';

import { Icon } from '../../basics/icon';
import { createStyles, TOUCH_TARGET } from '../../style';
import { MediaEdit } from './media-edit';
import type { MediaEditOption } from './media-edit';
import { toolsGlyph } from './tools-glyph';

export interface ImageEditingButtonProps {
	/** The address of the picture to edit. Without an address, there is nothing to edit yet. */
	url?: string;
	/** Called with the picture that the host's media editor returns. */
	onSelectMediaUploadOption?: (media: PickedMedia) => void;
	/** Lets the user choose another picture. */
	openMediaOptions?: () => void;
	pickerOptions?: readonly MediaEditOption[];
}

/** A button at the corner of a picture, which opens a list of actions for the picture. */
export function ImageEditingButton({
	url,
	onSelectMediaUploadOption,
	openMediaOptions,
	pickerOptions,
}: ImageEditingButtonProps) {
	const styles = useStyles();
	return (
		<MediaEdit
			source={{ uri: url }}
			onSelect={onSelectMediaUploadOption}
			openReplaceMediaOptions={openMediaOptions}
			pickerOptions={pickerOptions}
			render={({ open, mediaOptions }) => (
				<>
					<Pressable
						accessibilityRole="button"
						accessibilityLabel={__('Edit image')}
						accessibilityHint={
							Platform.OS === 'ios'
								? __('Double tap to open Action Sheet to edit, replace, or clear the image')
								: __('Double tap to open Bottom Sheet to edit, replace, or clear the image')
						}
						style={styles.target}
						onPress={open}
					>
						<View style={styles.circle}>
							<Icon icon={toolsGlyph} size={16} style={styles.icon} />
						</View>
					</Pressable>
					{mediaOptions()}
				</>
			)}
		/>
	);
}

const useStyles = createStyles(() => ({
	target: {
		position: 'absolute',
		top: 0,
		right: 0,
		zIndex: 2,
		width: TOUCH_TARGET,
		height: TOUCH_TARGET,
		alignItems: 'center',
		justifyContent: 'center',
	},
	circle: {
		width: 30,
		height: 30,
		alignItems: 'center',
		justifyContent: 'center',
		borderRadius: 15,
		backgroundColor: '#2e4453',
	},
	icon: { color: '#fff' },
}));
