import { createSlotFill } from '@veltrane/components';
import { PanelBody, type PanelBodyProps } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { usePluginContext } from '@veltrane/interface/browser';
import type { ReactNode } from 'react';

/** A section that is closed at first. Its title shows the topic and its current value. */
export const CheckPanel = ({
	title = __('Suggestion:'),
	value,
	...props
}: PanelBodyProps & { value: ReactNode }) => (
	<PanelBody
		initialOpen={false}
		{...props}
		title={
			<>
				{title} <span className="editor-post-publish-panel__link">{value}</span>
			</>
		}
	/>
);

function createPluginPanel(name: string) {
	const { Fill, Slot } = createSlotFill(name);
	function PluginPanel({
		initialOpen = false,
		icon,
		...props
	}: Pick<PanelBodyProps, 'children' | 'className' | 'title' | 'initialOpen' | 'icon'>) {
		const plugin = usePluginContext();
		return (
			<Fill>
				<PanelBody
					{...props}
					initialOpen={initialOpen || !props.title}
					icon={icon ?? plugin.icon}
				/>
			</Fill>
		);
	}
	return Object.assign(PluginPanel, { Slot });
}

/**
 * `PluginPrePublishPanel` adds a plug-in's section to the checks before publishing, and
 * `PluginPostPublishPanel` adds one to the summary afterwards.
 */
export const PluginPrePublishPanel = createPluginPanel('PluginPrePublishPanel');
export const PluginPostPublishPanel = createPluginPanel('PluginPostPublishPanel');
