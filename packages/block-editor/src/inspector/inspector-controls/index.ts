export type { InspectorControlsGroup } from './groups';
export { InspectorAdvancedControls, InspectorControls } from './inspector-controls';
export type { InspectorControlsProps } from './inspector-controls';
