import { type ReactNode, createContext, useContext, useMemo } from 'react';

export type BlockContextValue = Readonly<Record<string, unknown>>;

/** What the containers around a block tell it, by name. */
export const BlockContext = createContext<BlockContextValue>({});

/** Tells the blocks inside some more; of two values of one name the inner one counts. */
export function BlockContextProvider({
	value,
	children,
}: {
	value?: BlockContextValue | null;
	children?: ReactNode;
}): ReactNode {
	const outer = useContext(BlockContext);
	const context = useMemo(() => ({ ...outer, ...value }), [outer, value]);
	return <BlockContext.Provider value={context}>{children}</BlockContext.Provider>;
}
