import { disarmCaption } from '@veltrane/blocks';
import { mediaSources, requestMediaEditor } from '@veltrane/host';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { useRef } from 'react';
import type { ReactNode } from 'react';

import { Picker } from '../../sheet/picker';
import type { PickerHandle, PickerOption } from '../../sheet/picker';
import { beforeHostScreen } from '../../sheet/closing-sheets';
import { onceInBlocks } from '../../writing/once-in-blocks';

/** An additional entry of the list, with its own action. */
export interface MediaEditOption extends PickerOption {
	onPress?: () => void;
}

/** Receives the result of the host's media editor: one picture, or possibly several with `multiple`. */
type Selection =
	| { multiple?: false; onSelect?: (media: PickedMedia) => void }
	| { multiple: true; onSelect?: (media: PickedMedia | PickedMedia[]) => void };

type MediaEditProps = Selection & {
	/** The picture to edit. Without an address, there is nothing to edit yet. */
	source?: { uri?: string };
	/** Lets the user choose another picture. */
	openReplaceMediaOptions?: () => void;
	pickerOptions?: readonly MediaEditOption[];
	/** Renders the control that opens the list, and the list itself. */
	render: (controls: { open: () => void; mediaOptions: () => ReactNode }) => ReactNode;
};

const MEDIA_EDITOR = 'MEDIA_EDITOR';

/** Provides a list of the actions for a picture. */
export function MediaEdit({
	source,
	openReplaceMediaOptions,
	pickerOptions = [],
	render,
	...selection
}: MediaEditProps): ReactNode {
	const picker = useRef<PickerHandle>(null);
	const uri = source?.uri;

	const options: MediaEditOption[] = [];
	if (uri) {
		options.push({
			value: MEDIA_EDITOR,
			label: __('Edit'),
			onPress: () =>
				beforeHostScreen(() =>
					requestMediaEditor(
						uri,
						onceInBlocks((answer) => {
							const media = Array.isArray(answer)
								? answer.map(disarmCaption)
								: answer && disarmCaption(answer);
							if (media && selection.multiple) {
								selection.onSelect?.(media);
							} else if (media && !Array.isArray(media)) {
								selection.onSelect?.(media);
							}
						}),
					),
				),
		});
	}
	if (openReplaceMediaOptions) {
		const value = mediaSources.deviceLibrary;
		options.push({ value, label: __('Replace'), onPress: openReplaceMediaOptions });
	}
	options.push(...pickerOptions);

	return render({
		open: () => picker.current?.presentPicker(),
		mediaOptions: () => (
			<Picker
				ref={picker}
				title={__('Media options')}
				leftAlign
				hideCancelButton
				options={options}
				onChange={(chosen) => {
					const option = options.find(({ value }) => value === chosen);
					(option?.onPress ?? openReplaceMediaOptions)?.();
				}}
			/>
		),
	});
}
