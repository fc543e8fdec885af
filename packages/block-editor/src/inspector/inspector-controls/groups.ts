import { createSlotFill } from '@veltrane/components';

const controls = createSlotFill('InspectorControls');

/** The parts of a block's settings. A phone shows the default and the advanced ones. */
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
