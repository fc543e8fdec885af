import { BlockControls } from '@veltrane/block-editor';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { replace } from '@veltrane/icons';
import type { ReactNode } from 'react';

interface ReplaceButtonProps {
	title: string;
	onClick: () => void;
	/** Further buttons for the same group of the toolbar. */
	children?: ReactNode;
}

/** A button in a block's toolbar that opens the list of sources for other media. */
export const ReplaceButton = ({ children, ...button }: ReplaceButtonProps): ReactNode => (
	<BlockControls>
		<ToolbarGroup>
			<ToolbarButton {...button} icon={replace} />
			{children}
		</ToolbarGroup>
	</BlockControls>
);
