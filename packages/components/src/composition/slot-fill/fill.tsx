import { useContext, useId, useLayoutEffect } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillContent } from './registry';

export interface FillProps {
	name: SlotName;
	children?: FillContent;
}

/**
 * Shows its children in the slot of the same name, and renders nothing in its own place. The children get the
 * React contexts of the slot, not those of the fill.
 */
export function Fill({ name, children }: FillProps) {
	const { registerFill, unregisterFill } = useContext(SlotFillContext);
	const key = useId();

	useLayoutEffect(() => () => unregisterFill(name, key), [name, key, unregisterFill]);
	useLayoutEffect(() => registerFill(name, { key, children }), [name, key, children, registerFill]);

	return null;
}
