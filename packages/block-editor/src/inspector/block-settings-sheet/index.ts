export { BottomSheetSettings } from './bottom-sheet-settings';
export type { ImageLinkParams } from './image-link-destinations-screen';
export { blockSettingsScreens } from './screens';
