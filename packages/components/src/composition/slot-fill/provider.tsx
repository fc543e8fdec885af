import { createContext, useState } from 'react';
import type { ReactNode } from 'react';

import { createSlotFillRegistry, EMPTY_REGISTRY } from './registry';

export const SlotFillContext = createContext(EMPTY_REGISTRY);

/** Gives the views inside it one common set of slots and fills. */
export function SlotFillProvider({ children }: { children?: ReactNode }) {
	const [registry] = useState(createSlotFillRegistry);
	return <SlotFillContext value={registry}>{children}</SlotFillContext>;
}
