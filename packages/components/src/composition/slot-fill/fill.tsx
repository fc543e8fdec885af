import { useContext, useId, useLayoutEffect, useState, useSyncExternalStore } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillContent, FillRecord } from './registry';

export interface FillProps {
	name: SlotName;
	children?: FillContent;
}

/**
 * Shows its content in the slot of the same name and nothing in its own place. The content sees the
 * contexts that surround the slot.
 */
export function Fill({ name, children }: FillProps) {
	const { registerFill, unregisterFill, getSlot, subscribe } = useContext(SlotFillContext);
	const key = useId();
	const [record] = useState<FillRecord>(() => ({ name, children, key }));
	const slot = useSyncExternalStore(subscribe, () => getSlot(name));

	useLayoutEffect(() => {
		record.name = name;
		registerFill(name, record);
		return () => unregisterFill(name, record);
	}, [name, record, registerFill, unregisterFill]);

	useLayoutEffect(() => {
		if (record.children !== children) {
			record.children = children;
			slot?.forceUpdate();
		}
	}, [children, record, slot]);

	return null;
}
