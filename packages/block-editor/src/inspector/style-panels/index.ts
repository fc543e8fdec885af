export { ContrastChecker } from './contrast-checker';
export { PanelColorGradientSettings, PanelColorSettings } from './panel-color-settings';
