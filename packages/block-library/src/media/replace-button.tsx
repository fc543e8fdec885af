import { BlockControls } from '@veltrane/block-editor';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { replace } from '@veltrane/icons';
import type { ReactNode } from 'react';

interface ReplaceButtonProps {
	title: string;
	onClick: () => void;
	/** Further buttons of its group. */
	children?: ReactNode;
}

/** The button in a block's toolbar that shows where other media can come from. */
export const ReplaceButton = ({ children, ...button }: ReplaceButtonProps): ReactNode => (
	<BlockControls>
		<ToolbarGroup>
			<ToolbarButton {...button} icon={replace} />
			{children}
		</ToolbarGroup>
	</BlockControls>
);
