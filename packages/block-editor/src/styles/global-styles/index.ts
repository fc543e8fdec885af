export {
	GlobalStylesContext,
	useEditorColorScheme,
	useGlobalStyles,
	useMobileGlobalStylesColors,
	useMultipleOriginColorsAndGradients,
} from './context';
export { getColorsAndGradients, getGlobalStyles } from './get-global-styles';
export type { ThemeSettings } from './get-global-styles';
export {
	BLOCK_STYLE_ATTRIBUTES,
	getBlockColors,
	getBlockPaddings,
	getBlockTypography,
	getMergedGlobalStyles,
	pickStyleAttributes,
} from './merged-styles';
export type { MergedStyle } from './merged-styles';
export { parseStylesVariables } from './parse-styles-variables';
export type { BaseStyles } from './types';
