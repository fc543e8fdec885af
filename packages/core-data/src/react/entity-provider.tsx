import { type ReactNode, createContext, useContext, useMemo } from 'react';
import type { RecordKey } from '../entities/types';

/** The keys of records, by the kind and the name of their entity. */
type Ids = Readonly<Record<string, Readonly<Record<string, RecordKey | undefined>>>>;

const EntityContext = createContext<Ids>({});

export interface EntityProviderProps {
	kind: string;
	/** The entity's name. */
	type: string;
	/** The record's key. Undefined for an entity with only one record. */
	id?: RecordKey;
	children?: ReactNode;
}

/** Tells the views inside which record of an entity they work on. */
export function EntityProvider({ kind, type, id, children }: EntityProviderProps): ReactNode {
	const outer = useContext(EntityContext);
	const ids = useMemo(
		() => ({ ...outer, [kind]: { ...outer[kind], [type]: id } }),
		[outer, kind, type, id],
	);
	return <EntityContext.Provider value={ids}>{children}</EntityContext.Provider>;
}

/**
 * Returns the key of the record that the view works on, or undefined if no `EntityProvider` around it sets
 * one.
 */
export const useEntityId = (kind: string, name: string): RecordKey | undefined =>
	useContext(EntityContext)[kind]?.[name];
