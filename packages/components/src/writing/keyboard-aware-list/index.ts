export { KeyboardAwareFlatList } from './flat-list';
export { KeyboardAvoidingView } from './keyboard-avoiding-view';
export { KeyboardAwareList } from './keyboard-aware-list';
export type { KeyboardAwareListHandle, KeyboardAwareListProps } from './keyboard-aware-list';
export { useCaretInView } from './use-caret-in-view';
export type { NativeView } from './caret-follower';
export { useIsNearScreen } from './near-screen';
export { NearRows } from './near-rows';
export type { RowCellProps } from './near-rows';
