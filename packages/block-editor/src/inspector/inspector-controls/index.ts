export { InspectorAdvancedControls, InspectorControls } from './inspector-controls';
