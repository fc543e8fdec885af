import type { ReactNode } from 'react';

/** A symbol keeps a slot to those who have it. */
export type SlotName = string | symbol;
export type FillProps = Record<string, unknown>;
export type FillContent = ReactNode | ((fillProps: FillProps) => ReactNode);

/** What one mounted fill brings at present. */
export interface FillRecord {
	/** Tells fills apart, and keeps their views alive when one before them goes away. */
	readonly key: string;
	readonly children: FillContent;
}

/** A slot, as far as the registry deals with it. */
export interface SlotInstance {
	/** The name for which it registered last, although another one may have taken that since. */
	name?: SlotName;
	/** Draws the slot anew. */
	readonly forceUpdate: () => void;
}

/** Brings fills and the slots of the same name together. */
export interface SlotFillRegistry {
	/** Makes the slot the one for the name; the slot that was it until now shows no fills any more. */
	registerSlot: (name: SlotName, slot: SlotInstance) => void;
	unregisterSlot: (name: SlotName, slot: SlotInstance) => void;
	/** Adds the fill after the others, or puts it in the place of what it was before. */
	registerFill: (name: SlotName, fill: FillRecord) => void;
	unregisterFill: (name: SlotName, key: string) => void;
	/**
	 * The fills that this slot has to show, in the order in which they were registered. A slot that comes for a free
	 * name has them before it registers, and needn't be drawn a second time for them.
	 */
	getFills: (name: SlotName, slot: SlotInstance) => readonly FillRecord[];
	/** The slot that shows the fills of this name. */
	getSlot: (name: SlotName) => SlotInstance | undefined;
	/** Tells whenever a name gets another slot or loses its own, until the returned function is called. */
	subscribe: (listener: () => void) => () => void;
}

const NO_FILLS: readonly FillRecord[] = [];

/** What stands outside every provider: slots stay empty and fills are shown nowhere. */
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
	// Each list is replaced, never changed in place: a slot sees by its list whether it shows what there is.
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
