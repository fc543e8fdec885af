export { COLORS, rgba } from './colors';
export { CONFIG } from './config';
export {
	useControlledState,
	useControlledValue,
	useCx,
	useUpdateEffect,
} from '../../composition/hooks';
export { boxSizingReset, breakpoint } from './layout';
export { rtl } from './rtl';
export { baseLabelTypography, font } from './text';
