import { createSlotFill } from '@veltrane/components';
import { type PreferenceViews, privateApis } from '@veltrane/preferences/browser';
import { unlock } from '../../../lock-unlock';
import { useEditor, useEditorActions } from '../basics/use-editor';

export const views = unlock<PreferenceViews>(privateApis);

interface PanelOptionProps {
	label: string;
	panelName: string;
}

/** The switch of a panel among the post's settings; none for one that was removed. */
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

/** Puts the switch of a plug-in's panel into the preferences. */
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
