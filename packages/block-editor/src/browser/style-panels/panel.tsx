// The props, the frame and the helpers that all style panels share.
import {
	__experimentalToolsPanel as ToolsPanel,
	type ToolsPanelProps,
} from '@veltrane/components/browser';
import type { ComponentType, ReactNode } from 'react';
import type { SettingsTree, StyleTree } from '../../styles/config/types';
import { TOOLSPANEL_DROPDOWNMENU_PROPS } from '../styles/panel-choices';
import './style-panels.css';

export interface PanelFrameProps {
	label: string;
	/**
	 * Returns the style without the values that the panel edits. Has to be the same function at every render.
	 */
	resetAllFilter: (style: StyleTree | undefined) => StyleTree;
	value?: StyleTree;
	onChange: (style: StyleTree) => void;
	panelId?: string;
	/** The controls of the panel, each in a `ToolsPanelItem`. */
	children?: ReactNode;
}

export interface PanelProps<Control extends string = string> {
	/** A component that wraps the panel's items. Without it, the panel renders a tools panel around them. */
	as?: ComponentType<PanelFrameProps>;
	value?: StyleTree;
	/** The style that the controls show, including inherited values. Changes are still made to `value`. */
	inheritedValue?: StyleTree;
	/**
	 * Called with the whole new style. A value that the user has cleared is undefined in it, but its key
	 * remains.
	 */
	onChange: (style: StyleTree) => void;
	settings?: SettingsTree;
	panelId?: string;
	/** The controls that are shown before the user adds them. */
	defaultControls?: Readonly<Partial<Record<Control, boolean>>>;
}

export const PanelFrame = ({
	resetAllFilter,
	value,
	onChange,
	...props
}: PanelFrameProps & Pick<ToolsPanelProps, 'className' | 'headingLevel'>) => (
	<ToolsPanel
		{...props}
		resetAll={() => onChange(resetAllFilter(value))}
		dropdownMenuProps={TOOLSPANEL_DROPDOWNMENU_PROPS}
	/>
);
