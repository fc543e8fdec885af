import {
	Icon,
	type IconSource,
	Picker,
	type PickerHandle,
	ToolbarButton,
	ToolbarGroup,
} from '@veltrane/components';
import { type ReactNode, useRef } from 'react';

interface ToolbarOption {
	value: string;
	title: string;
	label: string;
	icon: IconSource;
	onClick: () => void;
}

/** A button for the first of some options; a long press shows them all. */
export function OptionsToolbarButton({
	options,
}: {
	options: readonly ToolbarOption[];
}): ReactNode {
	const picker = useRef<PickerHandle>(null);
	const [first] = options;
	if (!first) {
		return null;
	}
	const hasMore = options.length > 1;
	return (
		<ToolbarGroup>
			<ToolbarButton
				title={first.title}
				icon={<Icon icon={first.icon} />}
				onClick={first.onClick}
				onLongPress={hasMore ? () => picker.current?.presentPicker() : undefined}
			/>
			{hasMore && (
				<Picker
					ref={picker}
					options={options}
					onChange={(choice) => options.find(({ value }) => value === choice)?.onClick()}
					hideCancelButton
				/>
			)}
		</ToolbarGroup>
	);
}
