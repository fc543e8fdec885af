import { observableMap } from '@veltrane/compose';
import { type ReactNode, createContext, useState } from 'react';

const createRefs = () => ({ refsMap: observableMap<string, HTMLElement>() });

/** The element of each block, by the block's client id. Only blocks in a browser have one. */
export const BlockRefs = createContext(createRefs());

/** Separates the elements of the blocks inside from those of a surrounding editor, for example in a preview. */
export function BlockRefsProvider({ children }: { children?: ReactNode }): ReactNode {
	const [refs] = useState(createRefs);
	return <BlockRefs value={refs}>{children}</BlockRefs>;
}
