export { createSlotFill } from './create-slot-fill';
export { Fill } from './fill';
export { SlotFillProvider as Provider } from './provider';
export { Slot } from './slot';
