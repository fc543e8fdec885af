export {
	GlobalStylesContext,
	useGlobalStyles,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from './context';
export { getColorsAndGradients, getGlobalStyles } from './get-global-styles';
export type { ThemeSettings } from './get-global-styles';
export { getMergedGlobalStyles, pickStyleAttributes } from './merged-styles';
export type { MergedStyle } from './merged-styles';
export { getBackground, OnBackground, useLabelColor } from './on-background';
export type { BaseStyles } from './types';
