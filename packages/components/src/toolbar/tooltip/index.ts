export { Tooltip } from './tooltip';
export type { TooltipPosition, TooltipProps } from './tooltip';
