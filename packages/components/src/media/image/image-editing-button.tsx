import { mediaSources, requestMediaEditor } from '@veltrane/host';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { useRef } from 'react';
import { Platform, Pressable, View } from 'react-native';

import { Icon } from '../../basics/icon';
import { Picker } from '../../sheet/picker';
import type { PickerHandle, PickerOption } from '../../sheet/picker';
import { createStyles, TOUCH_TARGET } from '../../style';
import { toolsGlyph } from './tools-glyph';

/** An entry of the caller's own. */
export interface MediaEditOption extends PickerOption {
	onPress?: () => void;
}

export interface ImageEditingButtonProps {
	/** The picture to edit; without it there is nothing to edit yet. */
	url?: string;
	/** Receives what comes out of the host's editor. */
	onSelectMediaUploadOption?: (media: PickedMedia) => void;
	/** Lets the user choose another picture. */
	openMediaOptions?: () => void;
	pickerOptions?: readonly MediaEditOption[];
}

const MEDIA_EDITOR = 'MEDIA_EDITOR';

/** A button at the corner of a picture that offers what can be done with it. */
export function ImageEditingButton({
	url,
	onSelectMediaUploadOption,
	openMediaOptions,
	pickerOptions = [],
}: ImageEditingButtonProps) {
	const styles = useStyles();
	const picker = useRef<PickerHandle>(null);

	const options: MediaEditOption[] = [];
	if (url) {
		options.push({
			value: MEDIA_EDITOR,
			label: __('Edit'),
			onPress: () =>
				requestMediaEditor(url, (media) => {
					if (media && 'id' in media) {
						onSelectMediaUploadOption?.(media);
					}
				}),
		});
	}
	if (openMediaOptions) {
		const value = mediaSources.deviceLibrary;
		options.push({ value, label: __('Replace'), onPress: openMediaOptions });
	}
	options.push(...pickerOptions);

	return (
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
				onPress={() => picker.current?.presentPicker()}
			>
				<View style={styles.circle}>
					<Icon icon={toolsGlyph} size={16} style={styles.icon} />
				</View>
			</Pressable>
			<Picker
				ref={picker}
				title={__('Media options')}
				leftAlign
				hideCancelButton
				options={options}
				onChange={(chosen) => {
					const option = options.find(({ value }) => value === chosen);
					(option?.onPress ?? openMediaOptions)?.();
				}}
			/>
		</>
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
