import { Picker, type PickerHandle, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { type ReactNode, memo, useRef } from 'react';
import { BlockFormatControls } from '../../toolbar/block-controls';
import { type Suggestion, type SupportedSuggestions, getSuggestions } from './suggestions';

interface OptionsToolbarButtonProps extends SupportedSuggestions {
	onSuggest: (suggestion: Suggestion) => void;
}

/** A toolbar button for the first of the host's pickers; a long press shows them all. */
export const OptionsToolbarButton = memo(function OptionsToolbarButton({
	onSuggest,
	...supported
}: OptionsToolbarButtonProps): ReactNode {
	const picker = useRef<PickerHandle>(null);
	const suggestions = getSuggestions(supported);
	const [first] = suggestions;
	if (!first) {
		return null;
	}
	const hasMore = suggestions.length > 1;
	return (
		<BlockFormatControls>
			<ToolbarGroup>
				<ToolbarButton
					title={first.title}
					icon={first.icon}
					onClick={() => onSuggest(first)}
					onLongPress={hasMore ? () => picker.current?.presentPicker() : undefined}
				/>
				{hasMore && (
					<Picker
						ref={picker}
						options={suggestions}
						onChange={(choice) => onSuggest(suggestions.find(({ value }) => value === choice)!)}
						hideCancelButton
					/>
				)}
			</ToolbarGroup>
		</BlockFormatControls>
	);
});
