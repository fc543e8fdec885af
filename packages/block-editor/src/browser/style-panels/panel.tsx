// What all panels of a style have in common: their properties, their frame, and how they read and write.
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
	/** The style without all that the panel edits. The same function for good. */
	resetAllFilter: (style: StyleTree | undefined) => StyleTree;
	value?: StyleTree;
	onChange: (style: StyleTree) => void;
	panelId?: string;
	/** Items of a tools panel. */
	children?: ReactNode;
}

export interface PanelProps<Control extends string = string> {
	/** Stands around the items in place of a tools panel of their own. */
	as?: ComponentType<PanelFrameProps>;
	value?: StyleTree;
	/** Shown in place of the value, from which changes start all the same. */
	inheritedValue?: StyleTree;
	/** Gets the whole style, in which what was cleared is still there, without a value. */
	onChange: (style: StyleTree) => void;
	settings?: SettingsTree;
	panelId?: string;
	/** The items that show before somebody adds them. */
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
