export {
	usePreferredColorScheme,
	usePreferredColorSchemeStyle,
	withPreferredColorScheme,
} from './color-scheme';
export type { ColorSchemeProps } from './color-scheme';
export { stylePickers } from './color-scheme-style';
export type { ColorScheme, GetStylesFromColorScheme } from './color-scheme-style';
export { createFollowedValue } from './followed-value';
export {
	createHigherOrderComponent,
	createProvider,
	ifCondition,
	pure,
} from './higher-order-component';
export { lazyView } from './lazy-view';
export { compose } from './pipe';
export { useDebounce, useThrottle } from './use-debounce';
export { useEvent } from './use-event';
export { useInstanceId, withInstanceId } from './use-instance-id';
export { useMergeRefs } from './use-merge-refs';
export { useNetworkConnectivity } from './use-network-connectivity';
export { usePrevious } from './use-previous';
export { useReducedMotion } from './use-reduced-motion';
export { useRefEffect } from './use-ref-effect';
export { useResizeObserver } from './use-resize-observer';
export type { Size } from './use-resize-observer';
export { useScreenReader } from './use-screen-reader';
export { useViewportMatch } from './use-viewport-match';
