import { Fill } from './fill';
import type { FillProps } from './fill';
import { Slot } from './slot';
import type { SlotProps } from './slot';
import type { SlotName } from './registry';

/** A fill and a slot that find each other under this name. */
export function createSlotFill(name: SlotName) {
	const NamedFill = (props: Partial<FillProps>) => <Fill name={name} {...props} />;
	NamedFill.displayName = `${String(name)}Fill`;
	const NamedSlot = (props: Partial<SlotProps>) => <Slot name={name} {...props} />;
	NamedSlot.displayName = `${String(name)}Slot`;
	return { Fill: NamedFill, Slot: NamedSlot };
}
