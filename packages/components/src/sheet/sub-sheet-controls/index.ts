export { BottomSheetSelectControl } from './bottom-sheet-select-control';
export type { BottomSheetSelectControlProps, SelectOption } from './bottom-sheet-select-control';
export { BottomSheetTextControl } from './bottom-sheet-text-control';
export type { BottomSheetTextControlProps } from './bottom-sheet-text-control';
export { SubSheetRow } from './sub-sheet-row';
