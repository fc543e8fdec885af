import { type ReactNode, createContext, useContext, useMemo } from 'react';
import type { RecordKey } from '../entities/types';

/** By kind and name. */
type Ids = Readonly<Record<string, Readonly<Record<string, RecordKey | undefined>>>>;

const EntityContext = createContext<Ids>({});

export interface EntityProviderProps {
	kind: string;
	/** The entity's name. */
	type: string;
	/** Absent for an entity that has one record alone. */
	id?: RecordKey;
	children?: ReactNode;
}

/** Says which record of an entity the views inside work on. */
export function EntityProvider({ kind, type, id, children }: EntityProviderProps): ReactNode {
	const outer = useContext(EntityContext);
	const ids = useMemo(
		() => ({ ...outer, [kind]: { ...outer[kind], [type]: id } }),
		[outer, kind, type, id],
	);
	return <EntityContext.Provider value={ids}>{children}</EntityContext.Provider>;
}

/** The key of the record that the views here work on; undefined when no provider names one. */
export const useEntityId = (kind: string, name: string): RecordKey | undefined =>
	useContext(EntityContext)[kind]?.[name];
