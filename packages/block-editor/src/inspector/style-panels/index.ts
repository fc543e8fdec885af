export { ColorPanel } from './color-panel';
export { ContrastChecker } from './contrast-checker';
export { PanelColorGradientSettings, PanelColorSettings } from './panel-color-settings';
