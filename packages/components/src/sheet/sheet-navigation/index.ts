export { NavigationContainer } from './navigation-container';
export { NavigationScreen } from './navigation-screen';
export { SubSheet } from './sub-sheet';
export { useSubSheet } from './use-sub-sheet';
