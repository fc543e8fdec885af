import { createSlotFill } from '@veltrane/components';
import { type PreferenceViews, privateApis } from '@veltrane/preferences/browser';
import { unlock } from '../../../lock-unlock';
import { useEditor, useEditorActions } from '../basics/use-editor';

export const views = unlock<PreferenceViews>(privateApis);

interface PanelOptionProps {
	label: string;
	panelName: string;
}

/** A switch that turns a panel of the post's settings on and off. There is none for a panel that was removed. */
export function EnablePanelOption({ label, panelName }: PanelOptionProps) {
	const { toggleEditorPanelEnabled } = useEditorActions();
	const { isChecked, isRemoved } = useEditor((editor) => ({
		isChecked: editor.isEditorPanelEnabled(panelName),
		isRemoved: editor.isEditorPanelRemoved(panelName),
	}));
	return (
		!isRemoved && (
			<views.PreferenceBaseOption
				label={label}
				isChecked={isChecked}
				onChange={() => toggleEditorPanelEnabled(panelName)}
			/>
		)
	);
}

const { Fill, Slot } = createSlotFill('EnablePluginDocumentSettingPanelOption');

/** Adds a switch for a plug-in's panel to the preferences. */
export const EnablePluginDocumentSettingPanelOption = Object.assign(
	(props: PanelOptionProps) => (
		<Fill>
			<EnablePanelOption {...props} />
		</Fill>
	),
	{ Slot },
);

export function EnablePublishSidebarOption(props: { label: string; help: string }) {
	const { enablePublishSidebar, disablePublishSidebar } = useEditorActions();
	return (
		<views.PreferenceBaseOption
			{...props}
			isChecked={useEditor((editor) => editor.isPublishSidebarEnabled())}
			onChange={(isOn) => (isOn ? enablePublishSidebar() : disablePublishSidebar())}
		/>
	);
}
