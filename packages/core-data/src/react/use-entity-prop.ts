import { useDispatch, useSelect } from '@veltrane/data/react';
import { useCallback } from 'react';
import type { EntityRecord, RecordKey } from '../entities/types';
import { store } from '../store';
import { useEntityId } from './entity-provider';

type Field = EntityRecord[string];

/**
 * Returns one field of a record: its value with edits, a function that edits it, and the value as the server
 * sent it. Without an id, the record is the one that the nearest `EntityProvider` sets, or else the entity's
 * only one.
 */
export function useEntityProp(
	kind: string,
	name: string,
	prop: string,
	id?: RecordKey | null,
): [value: Field, setValue: (value: unknown) => void, fullValue: Field] {
	const providedId = useEntityId(kind, name);
	const key = id ?? providedId;
	const { value, fullValue } = useSelect(
		(select) => {
			const { getEntityRecord, getEditedEntityRecord } = select(store);
			const record = getEntityRecord(kind, name, key);
			const edited = record && getEditedEntityRecord(kind, name, key);
			return edited ? { value: edited[prop], fullValue: record[prop] } : {};
		},
		[kind, name, key, prop],
	);
	const { editEntityRecord } = useDispatch(store);
	const setValue = useCallback(
		(newValue: unknown) => {
			editEntityRecord(kind, name, key, { [prop]: newValue });
		},
		[editEntityRecord, kind, name, key, prop],
	);
	return [value, setValue, fullValue];
}
