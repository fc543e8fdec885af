/*
 * Renders a tools panel with one toggle that reports the lightbox setting. The toggle shows the
 * inherited state, while `value` decides whether the item counts as set.
 */
import {
	ToggleControl,
	__experimentalToolsPanel as ToolsPanel,
	__experimentalToolsPanelItem as ToolsPanelItem,
} from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import { getValueFromObjectPath } from '../../store/object-path';
import type { SettingsTree } from '../../styles/config/types';
import { TOOLSPANEL_DROPDOWNMENU_PROPS } from '../styles/panel-choices';

interface ImageSettingsPanelProps {
	/**
	 * Only the presence of `lightbox` matters here, so `{ enabled: false }` also counts as set and
	 * can be reset.
	 */
	value?: SettingsTree;
	/**
	 * Has no fallback to `value`: without it the toggle is off.
	 */
	inheritedValue?: SettingsTree;
	/** Called with undefined when the user resets the setting. */
	onChange: (lightbox: { enabled: boolean } | undefined) => void;
	panelId?: string;
}

/** The setting for whether a picture is enlarged when a reader clicks it. @public */
export function ImageSettingsPanel({
	value,
	inheritedValue,
	onChange,
	panelId,
}: ImageSettingsPanelProps) {
	// Serves both the panel's reset and the deselection of its single item.
	const reset = () => onChange(undefined);
	return (
		<ToolsPanel
			label={_x('Settings', 'Image settings')}
			resetAll={reset}
			panelId={panelId}
			dropdownMenuProps={TOOLSPANEL_DROPDOWNMENU_PROPS}
		>
			<ToolsPanelItem
				label={__('Expand on click')}
				hasValue={() => Boolean(value?.lightbox)}
				onDeselect={reset}
				isShownByDefault
				panelId={panelId}
			>
				<ToggleControl
					label={__('Expand on click')}
					checked={Boolean(getValueFromObjectPath(inheritedValue, 'lightbox.enabled'))}
					onChange={(enabled) => onChange({ enabled })}
				/>
			</ToolsPanelItem>
		</ToolsPanel>
	);
}
