import { ToolbarButton, ToolbarGroup, createSlotFill } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { cog } from '@veltrane/icons';
import { type ReactNode, memo } from 'react';

const { Fill, Slot } = createSlotFill('SettingsToolbarButton');

const OpenSettings = memo(function OpenSettings(): ReactNode {
	const registry = useRegistry();
	return (
		<ToolbarGroup>
			<ToolbarButton
				title={__('Open Settings')}
				icon={cog}
				onClick={() => registry.dispatch('core/edit-post')?.openGeneralSidebar('edit-post/block')}
			/>
		</ToolbarGroup>
	);
});

/** Adds the button that opens a block's settings to the block toolbar. */
export const BlockSettingsButton = Object.assign(
	// Memoized, as the block renders with every key stroke, while this button never changes.
	memo(function BlockSettingsButton(): ReactNode {
		return (
			<Fill>
				<OpenSettings />
			</Fill>
		);
	}),
	{ Slot },
);
