import { Picker, type PickerHandle } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, type Ref, memo, useImperativeHandle, useRef } from 'react';

/** What can become of an address that was pasted alone. */
interface Choices {
	createEmbed: () => void;
	createLink: () => void;
}

export interface EmbedHandlerPickerHandle {
	/** Asks the user, and does what they choose. */
	presentPicker: (choices: Choices) => void;
}

export const EmbedHandlerPicker = memo(function EmbedHandlerPicker({
	ref,
}: {
	ref: Ref<EmbedHandlerPickerHandle>;
}): ReactNode {
	const picker = useRef<PickerHandle>(null);
	const choices = useRef<Choices>(null);
	useImperativeHandle(
		ref,
		() => ({
			presentPicker(offered) {
				choices.current = offered;
				picker.current?.presentPicker();
			},
		}),
		[],
	);
	return (
		<Picker<keyof Choices>
			ref={picker}
			options={[
				{ value: 'createEmbed', label: __('Create embed') },
				{ value: 'createLink', label: __('Create link') },
			]}
			onChange={(choice) => choices.current?.[choice]()}
			hideCancelButton
			leftAlign
			testID="embed-handler-picker"
		/>
	);
});
