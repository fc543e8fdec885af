import { Fill } from './fill';
import type { FillProps } from './fill';
import { Slot } from './slot';
import type { SlotProps } from './slot';
import type { SlotName } from './registry';

/** A fill and a slot that find each other under this name. */
export function createSlotFill(name: SlotName) {
	// Called, not drawn as an element: there are dozens of them around a selected text.
	const NamedFill = (props: Partial<FillProps>) => Fill({ name, ...props });
	NamedFill.displayName = `${String(name)}Fill`;
	const NamedSlot = (props: Partial<SlotProps>) => Slot({ name, ...props });
	NamedSlot.displayName = `${String(name)}Slot`;
	return { Fill: NamedFill, Slot: NamedSlot };
}
