import { Fill } from './fill';
import type { FillProps } from './fill';
import { Slot } from './slot';
import type { SlotProps } from './slot';
import type { SlotName } from './registry';

/** Creates a fill and a slot that are connected by this name. */
export function createSlotFill(name: SlotName) {
	// `Fill` and `Slot` are called as functions, which saves a component each: dozens of them surround a
	// selected text.
	const NamedFill = (props: Partial<FillProps>) => Fill({ name, ...props });
	NamedFill.displayName = `${String(name)}Fill`;
	const NamedSlot = (props: Partial<SlotProps>) => Slot({ name, ...props });
	NamedSlot.displayName = `${String(name)}Slot`;
	return { Fill: NamedFill, Slot: NamedSlot };
}
