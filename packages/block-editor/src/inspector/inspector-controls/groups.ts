import { createSlotFill } from '@veltrane/components';

const controls = createSlotFill('InspectorControls');

/** The groups of a block's settings. A phone shows only the default and the advanced group. */
export const inspectorControlGroups = {
	default: controls,
	settings: controls,
	advanced: createSlotFill('InspectorAdvancedControls'),
	background: createSlotFill('InspectorControlsBackground'),
	border: createSlotFill('InspectorControlsBorder'),
	color: createSlotFill('InspectorControlsColor'),
	dimensions: createSlotFill('InspectorControlsDimensions'),
	effects: createSlotFill('InspectorControlsEffects'),
	filter: createSlotFill('InspectorControlsFilter'),
	list: createSlotFill('InspectorControlsListView'),
	position: createSlotFill('InspectorControlsPosition'),
	styles: createSlotFill('InspectorControlsStyles'),
	typography: createSlotFill('InspectorControlsTypography'),
};

export type InspectorControlsGroup = keyof typeof inspectorControlGroups;
