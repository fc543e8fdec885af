import type { ReactNode } from 'react';

/** A symbol keeps a slot to those who have it. */
export type SlotName = string | symbol;
export type FillProps = Record<string, unknown>;
export type FillContent = ReactNode | ((fillProps: FillProps) => ReactNode);

/** What one mounted fill brings; the registry tells fills apart by this record's identity. */
export interface FillRecord {
	/** The slot's name under which the fill is registered at present. */
	name: SlotName;
	children: FillContent;
	/** Keeps the fill's views alive when a fill before it goes away. */
	readonly key: string;
}

/** A mounted slot, as far as the registry deals with it. */
export interface SlotInstance {
	/** Draws the slot anew. */
	forceUpdate: () => void;
}

/** Brings fills and the slots of the same name together. */
export interface SlotFillRegistry {
	/** Makes the slot the one for the name; the slot that was it until now shows no fills any more. */
	registerSlot: (name: SlotName, slot: SlotInstance) => void;
	unregisterSlot: (name: SlotName, slot: SlotInstance) => void;
	registerFill: (name: SlotName, fill: FillRecord) => void;
	unregisterFill: (name: SlotName, fill: FillRecord) => void;
	getSlot: (name: SlotName) => SlotInstance | undefined;
	/** The fills that this slot has to show, in the order in which they were registered. */
	getFills: (name: SlotName, slot: SlotInstance) => readonly FillRecord[];
	/** Tells whenever a name gets another slot, or loses its slot. */
	subscribe: (listener: () => void) => () => void;
}

const NO_FILLS: readonly FillRecord[] = [];

/** What stands outside every provider: slots stay empty and fills are shown nowhere. */
export const EMPTY_REGISTRY: SlotFillRegistry = {
	registerSlot() {},
	unregisterSlot() {},
	registerFill() {},
	unregisterFill() {},
	getSlot: () => undefined,
	getFills: () => NO_FILLS,
	subscribe: () => () => {},
};

export function createSlotFillRegistry(): SlotFillRegistry {
	const slots = new Map<SlotName, SlotInstance>();
	const fills = new Map<SlotName, readonly FillRecord[]>();
	// Replaced, never changed in place: a listener that leaves must not shift the list being walked.
	let listeners: ReadonlyArray<() => void> = [];

	const notify = () => listeners.forEach((listener) => listener());
	const fillsOf = (name: SlotName) => fills.get(name) ?? NO_FILLS;
	const setFills = (name: SlotName, next: readonly FillRecord[]) => {
		fills.set(name, next);
		slots.get(name)?.forceUpdate();
	};

	return {
		registerSlot(name, slot) {
			const former = slots.get(name);
			slots.set(name, slot);
			notify();
			slot.forceUpdate();
			former?.forceUpdate();
		},
		unregisterSlot(name, slot) {
			if (slots.get(name) === slot) {
				slots.delete(name);
				notify();
			}
		},
		registerFill: (name, fill) => setFills(name, [...fillsOf(name), fill]),
		unregisterFill: (name, fill) =>
			setFills(
				name,
				fillsOf(name).filter((other) => other !== fill),
			),
		getSlot: (name) => slots.get(name),
		getFills: (name, slot) => (slots.get(name) === slot ? fillsOf(name) : NO_FILLS),
		subscribe(listener) {
			listeners = [...listeners, listener];
			return () => {
				listeners = listeners.filter((other) => other !== listener);
			};
		},
	};
}
