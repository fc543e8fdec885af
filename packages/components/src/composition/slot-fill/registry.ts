import type { ReactNode } from 'react';

/** The name of a slot. If the name is a symbol, only code that has the symbol can fill the slot. */
export type SlotName = string | symbol;
export type FillProps = Record<string, unknown>;
export type FillContent = ReactNode | ((fillProps: FillProps) => ReactNode);

/** The current content of a mounted fill. */
export interface FillRecord {
	/** Identifies the fill, so that its views stay mounted when a fill before it is removed. */
	readonly key: string;
	readonly children: FillContent;
}

/** A slot as the registry knows it. */
export interface SlotInstance {
	/** The name under which the slot registered last. Another slot may have taken over the name since. */
	name?: SlotName;
	/** Renders the slot again. */
	readonly forceUpdate: () => void;
}

/** Connects fills with the slot of the same name. */
export interface SlotFillRegistry {
	/** Gives the name to the slot. The slot that had the name before shows no fills any more. */
	registerSlot: (name: SlotName, slot: SlotInstance) => void;
	unregisterSlot: (name: SlotName, slot: SlotInstance) => void;
	/** Adds the fill after the others, or replaces the record with the same key. */
	registerFill: (name: SlotName, fill: FillRecord) => void;
	unregisterFill: (name: SlotName, key: string) => void;
	/**
	 * Returns the fills that this slot shows, in the order in which they were registered. While no slot has
	 * the name, a slot gets the fills before it registers, so that it needn't render a second time for them.
	 */
	getFills: (name: SlotName, slot: SlotInstance) => readonly FillRecord[];
	/** Returns the slot that shows the fills of this name. */
	getSlot: (name: SlotName) => SlotInstance | undefined;
	/**
	 * Calls the listener whenever a name gets another slot or loses its slot, until the returned function is
	 * called.
	 */
	subscribe: (listener: () => void) => () => void;
}

const NO_FILLS: readonly FillRecord[] = [];

/** The registry outside every provider: slots stay empty, and fills are shown nowhere. */
export const EMPTY_REGISTRY: SlotFillRegistry = {
	registerSlot() {},
	unregisterSlot() {},
	registerFill() {},
	unregisterFill() {},
	getFills: () => NO_FILLS,
	getSlot: () => undefined,
	subscribe: () => () => {},
};

export function createSlotFillRegistry(): SlotFillRegistry {
	const slots = new Map<SlotName, SlotInstance>();
	// Each list is replaced, never mutated, because a slot compares lists to see whether it shows the current
	// fills.
	const fills = new Map<SlotName, readonly FillRecord[]>();

	let listeners: readonly (() => void)[] = [];
	const tell = () => {
		for (const listener of listeners) listener();
	};

	const fillsOf = (name: SlotName) => fills.get(name) ?? NO_FILLS;
	const setFills = (name: SlotName, next: readonly FillRecord[]) => {
		fills.set(name, next);
		slots.get(name)?.forceUpdate();
	};

	return {
		registerSlot(name, slot) {
			const former = slots.get(name);
			slots.set(name, slot);
			slot.name = name;
			tell();
			former?.forceUpdate();
		},
		unregisterSlot(name, slot) {
			if (slots.get(name) !== slot) return;
			slots.delete(name);
			tell();
		},
		registerFill(name, fill) {
			const others = fillsOf(name);
			const isKnown = others.some(({ key }) => key === fill.key);
			setFills(
				name,
				isKnown
					? others.map((other) => (other.key === fill.key ? fill : other))
					: [...others, fill],
			);
		},
		unregisterFill: (name, key) =>
			setFills(
				name,
				fillsOf(name).filter((other) => other.key !== key),
			),
		getFills(name, slot) {
			const holder = slots.get(name);
			const isHolder = holder ? holder === slot : slot.name !== name;
			return isHolder ? fillsOf(name) : NO_FILLS;
		},
		getSlot: (name) => slots.get(name),
		subscribe(listener) {
			listeners = [...listeners, listener];
			return () => {
				listeners = listeners.filter((other) => other !== listener);
			};
		},
	};
}
