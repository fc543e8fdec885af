import { useContext, useId, useLayoutEffect } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillContent } from './registry';

export interface FillProps {
	name: SlotName;
	children?: FillContent;
}

/**
 * Shows its children in the slot of the same name, and renders nothing where it stands itself. The children
 * read the contexts around the slot.
 */
export function Fill({ name, children }: FillProps) {
	const { registerFill, unregisterFill } = useContext(SlotFillContext);
	const key = useId();

	useLayoutEffect(() => () => unregisterFill(name, key), [name, key, unregisterFill]);
	useLayoutEffect(() => registerFill(name, { key, children }), [name, key, children, registerFill]);

	return null;
}
