import { deprecated } from '@veltrane/deprecated';
import { type ReactNode, createContext, useContext, useMemo } from 'react';
import { useBlockEditContext } from './context';

type Rendered = ReadonlyMap<string, ReadonlySet<unknown>>;

/** The records that the views around are showing already, by block name. */
const RenderedRecords = createContext<Rendered>(new Map());

interface RecursionProviderProps {
	uniqueId: unknown;
	/** By default that of the block around. */
	blockName?: string;
	children?: ReactNode;
}

/** Notes that a stored list of blocks is being shown, so that it isn't shown inside itself. */
export function RecursionProvider({
	children,
	uniqueId,
	blockName = '',
}: RecursionProviderProps): ReactNode {
	const outer = useContext(RenderedRecords);
	const { name } = useBlockEditContext();
	const key = blockName || name;
	const records = useMemo(
		() => new Map(outer).set(key, new Set(outer.get(key)).add(uniqueId)),
		[outer, key, uniqueId],
	);
	return <RenderedRecords.Provider value={records}>{children}</RenderedRecords.Provider>;
}

/** Whether a view around shows this record already. */
export function useHasRecursion(uniqueId: unknown, blockName: string = ''): boolean {
	const records = useContext(RenderedRecords);
	const { name } = useBlockEditContext();
	return Boolean(records.get(blockName || name)?.has(uniqueId));
}

export function DeprecatedRecursionProvider(props: RecursionProviderProps): ReactNode {
	deprecated('vt.blockEditor.__experimentalRecursionProvider', {
		since: '6.5',
		alternative: 'vt.blockEditor.RecursionProvider',
	});
	return <RecursionProvider {...props} />;
}

export function useDeprecatedHasRecursion(uniqueId: unknown, blockName?: string): boolean {
	deprecated('vt.blockEditor.__experimentalUseHasRecursion', {
		since: '6.5',
		alternative: 'vt.blockEditor.useHasRecursion',
	});
	return useHasRecursion(uniqueId, blockName);
}
