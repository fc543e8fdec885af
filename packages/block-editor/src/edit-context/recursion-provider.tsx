import { deprecated } from '@veltrane/deprecated';
import { type ReactNode, createContext, useContext, useMemo } from 'react';
import { useBlockEditContext } from './context';

type Rendered = ReadonlyMap<string, ReadonlySet<unknown>>;

/** By block name: the records that the surrounding views show. */
const RenderedRecords = createContext<Rendered>(new Map());

interface RecursionProviderProps {
	uniqueId: unknown;
	/** The name of the block that shows the record; by default that of the current block. */
	blockName?: string;
	children?: ReactNode;
}

/**
 * Records that a stored list of blocks, such as a synced pattern, is being shown, so that it isn't shown
 * again inside itself.
 */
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

/** Whether a surrounding view already shows this record. */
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
