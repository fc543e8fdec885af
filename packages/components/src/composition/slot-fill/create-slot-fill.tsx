import { Fill } from './fill';
import type { FillProps } from './fill';
import { Slot } from './slot';
import type { SlotProps } from './slot';
import type { SlotName } from './registry';

/** Creates a fill and a slot that are connected by this name. */
export function createSlotFill(name: SlotName) {
	// Calls `Fill` and `Slot` as functions instead of rendering them as components, because there are dozens
	// around a selected text and each component takes time.
	const NamedFill = (props: Partial<FillProps>) => Fill({ name, ...props });
	NamedFill.displayName = `${String(name)}Fill`;
	const NamedSlot = (props: Partial<SlotProps>) => Slot({ name, ...props });
	NamedSlot.displayName = `${String(name)}Slot`;
	return { Fill: NamedFill, Slot: NamedSlot };
}
