export { PanelBody } from './panel-body';
export { PanelSeparator } from './panel-separator';
