import { useContext, useId, useLayoutEffect } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillContent } from './registry';

export interface FillProps {
	name: SlotName;
	children?: FillContent;
}

/**
 * Shows its content in the slot of the same name and nothing in its own place. The content sees the
 * contexts that surround the slot.
 */
export function Fill({ name, children }: FillProps) {
	const { registerFill, unregisterFill } = useContext(SlotFillContext);
	const key = useId();

	useLayoutEffect(() => () => unregisterFill(name, key), [name, key, unregisterFill]);
	useLayoutEffect(() => registerFill(name, { key, children }), [name, key, children, registerFill]);

	return null;
}
