export { CreatePatternModalContents, useDuplicatePatternProps } from './create-pattern';
export { PatternsMenuItems } from './menu-items';
export { DuplicatePatternModal, RenamePatternModal } from './modals';
export { OverridesPanel } from './overrides-panel';
