// The kit's names, one line a folder, in the order of the folders. What a view is drawn with by
// itself (its helpers and types) is taken from its folder.
export { Drelvin, Icon, Ortaglyphs } from './icon';
export type { IconProps, IconSource } from './icon';
export { createSlotFill, Fill, Slot, SlotFillProvider } from './slot-fill';
