/** @public */
export { COLORS, rgba } from './colors';
/** @public */
export { CONFIG } from './config';
export { useCx, useUpdateEffect } from '../../composition/hooks';
/** @public */
export { useControlledState, useControlledValue } from '../../composition/hooks';
export { boxSizingReset, breakpoint } from './layout';
export { rtl } from './rtl';
export { font } from './text';
/** @public */
export { baseLabelTypography } from './text';
