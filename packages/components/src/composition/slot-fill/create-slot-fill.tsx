import { Fill } from './fill';
import type { FillProps } from './fill';
import { Slot } from './slot';
import type { SlotProps } from './slot';

/** A fill and a slot that find each other under this name. */
export function createSlotFill(name: string) {
	const NamedFill = (props: Partial<FillProps>) => <Fill name={name} {...props} />;
	NamedFill.displayName = `${name}Fill`;
	const NamedSlot = (props: Partial<SlotProps>) => <Slot name={name} {...props} />;
	NamedSlot.displayName = `${name}Slot`;
	return { Fill: NamedFill, Slot: NamedSlot };
}
