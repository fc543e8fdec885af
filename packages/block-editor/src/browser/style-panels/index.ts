// The panels in which a browser's user edits the style of a block or of the whole site.
/** @public */
export { AdvancedPanel } from './advanced-panel';
export { BackgroundPanel } from './background/background-panel';
export { BorderPanel } from './border/border-panel';
/** @public */
export { useBorderPanelLabel } from './border/border-panel';
export { ColorPanel } from './color/color-panel';
export { DimensionsPanel } from './dimensions/dimensions-panel';
/** @public */
export { FiltersPanel } from './filters-panel';
/** @public */
export { ImageSettingsPanel } from './image-settings-panel';
export type { PanelFrameProps, PanelProps } from './panel';
export { LineHeightControl } from './typography/line-height-control';
/** @public */
export { TypographyPanel } from './typography/typography-panel';
