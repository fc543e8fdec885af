import { observableMap } from '@veltrane/compose';
import { type ReactNode, createContext, useState } from 'react';

const createRefs = () => ({ refsMap: observableMap<string, HTMLElement>() });

/** The element of each block, by its client id. Only a browser's blocks have one. */
export const BlockRefs = createContext(createRefs());

/** Keeps the elements of its blocks apart from those of an editor around it, as of a preview's. */
export function BlockRefsProvider({ children }: { children?: ReactNode }): ReactNode {
	const [refs] = useState(createRefs);
	return <BlockRefs value={refs}>{children}</BlockRefs>;
}
