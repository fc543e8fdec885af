import {
	Picker,
	type PickerHandle,
	ToolbarButton,
	ToolbarGroup,
	beforeHostScreen,
} from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { atSymbol, plus } from '@veltrane/icons';
import { type ReactNode, memo, useRef } from 'react';
import { BlockFormatControls } from '../../toolbar/block-controls';
import { type SupportedSuggestions, type Trigger, getTriggers } from './suggestions';

interface OptionsToolbarButtonProps extends SupportedSuggestions {
	onSuggest: (trigger: Trigger) => void;
}

const getOption = (trigger: Trigger) =>
	trigger === '@'
		? { value: 'mention', title: __('Insert mention'), label: __('Mention'), icon: atSymbol }
		: { value: 'crosspost', title: __('Insert crosspost'), label: __('Crosspost'), icon: plus };

/**
 * A toolbar button that opens the host's picker for mentions or, if there is none, for crossposts. If the
 * host has both, a long press offers both.
 */
export const OptionsToolbarButton = memo(function OptionsToolbarButton({
	onSuggest,
	...supported
}: OptionsToolbarButtonProps): ReactNode {
	const picker = useRef<PickerHandle>(null);
	const triggers = getTriggers(supported);
	const options = triggers.map(getOption);
	const [first] = options;
	if (!first) {
		return null;
	}
	return (
		<BlockFormatControls>
			<ToolbarGroup>
				<ToolbarButton
					title={first.title}
					icon={first.icon}
					onClick={() => onSuggest(triggers[0]!)}
					onLongPress={options[1] && (() => picker.current?.presentPicker())}
				/>
				{options[1] && (
					<Picker
						ref={picker}
						options={options}
						onChange={(choice) => {
							const trigger = triggers[options.findIndex(({ value }) => value === choice)]!;
							beforeHostScreen(() => onSuggest(trigger));
						}}
						hideCancelButton
					/>
				)}
			</ToolbarGroup>
		</BlockFormatControls>
	);
});
