export {
	BackgroundScheme,
	SchemeAround,
	usePreferredColorScheme,
	usePreferredColorSchemeStyle,
	withPreferredColorScheme,
} from './device/color-scheme';
export type { ColorSchemeProps } from './device/color-scheme';
export { stylePickers } from './device/color-scheme-style';
export type { ColorScheme, GetStylesFromColorScheme } from './device/color-scheme-style';
export { createHigherOrderComponent, createProvider } from './higher-order-component';
/** @public */
export { pure } from './higher-order-component';
export { lazyView } from './lazy-view';
export { type ObservableMap, observableMap } from './observable-map';
/** @public */
export { compose } from './pipe';
export { useAsyncList } from './hooks/use-async-list';
export { useDebounce } from './hooks/use-debounce';
export { useEvent } from './hooks/use-event';
export { useInstanceId } from './hooks/use-instance-id';
export { useLoadAgain } from './device/use-load-again';
export { useMergeRefs } from './hooks/use-merge-refs';
export { useNetworkConnectivity } from './device/use-network-connectivity';
export { usePrevious } from './hooks/use-previous';
export { useReducedMotion } from './device/use-reduced-motion';
export { useRefEffect } from './hooks/use-ref-effect';
export { useResizeObserver } from './hooks/use-resize-observer';
export type { Size } from './hooks/use-resize-observer';
export { useScreenReaderState } from './device/use-screen-reader';
export { useViewportMatch } from './device/use-viewport-match';
