export { PanelBody } from './panel-body';
export type { PanelBodyProps } from './panel-body';
export { PanelSeparator } from './panel-separator';
