import { type ReactNode, createContext, useContext, useMemo } from 'react';

export type BlockContextValue = Readonly<Record<string, unknown>>;

/** The values that containers provide to the blocks inside them, by name. */
export const BlockContext = createContext<BlockContextValue>({});

/** Provides more values to the blocks inside. A value replaces an outer one of the same name. */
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
