import { Picker, type PickerHandle } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, type Ref, memo, useImperativeHandle, useRef } from 'react';

/** What the user can choose after pasting a URL into an empty text: one function for each choice. */
interface Choices {
	createEmbed: () => void;
	createLink: () => void;
}

export interface EmbedHandlerPickerHandle {
	/** Shows the choices, and calls the function of the one that the user picks. */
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
