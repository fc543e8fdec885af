export { PanelActions } from './panel-actions';
export type { PanelAction } from './panel-actions';
