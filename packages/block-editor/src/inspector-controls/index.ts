export { BlockSettingsButton } from './block-settings-button';
export type { InspectorControlsGroup } from './groups';
export { InspectorAdvancedControls, InspectorControls } from './inspector-controls';
export type { InspectorControlsProps } from './inspector-controls';
