import { Icon, type IconSource, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import type { ReactNode } from 'react';

interface ToolbarOption {
	value: string;
	title: string;
	label: string;
	icon: IconSource;
	onClick: () => void;
}

/** A button for the first of some options. */
export function OptionsToolbarButton({
	options,
}: {
	options: readonly ToolbarOption[];
}): ReactNode {
	const [first] = options;
	return first ? (
		<ToolbarGroup>
			<ToolbarButton
				title={first.title}
				icon={<Icon icon={first.icon} />}
				onClick={first.onClick}
			/>
		</ToolbarGroup>
	) : null;
}
