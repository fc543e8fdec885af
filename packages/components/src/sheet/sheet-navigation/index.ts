export {
	BottomSheetNavigationConsumer,
	BottomSheetNavigationContext,
	BottomSheetNavigationProvider,
} from './context';
export { NavigationContainer } from './navigation-container';
export type { NavigationContainerProps } from './navigation-container';
export { NavigationScreen } from './navigation-screen';
export type { NavigationScreenProps } from './navigation-screen';
export { SubSheet } from './sub-sheet';
export type { SubSheetProps } from './sub-sheet';
export { useSubSheet } from './use-sub-sheet';
