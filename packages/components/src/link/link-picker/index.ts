export { LinkPicker } from './link-picker';
export type { LinkPickerProps } from './link-picker';
export { LinkPickerScreen } from './link-picker-screen';
export type { PickedLink } from './link-suggestion';
export { readCopiedURL } from './read-copied-url';
export { useAddressInPicker } from './use-address-in-picker';
