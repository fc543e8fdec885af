import { useState } from 'react';
import type { DirtyEntity } from '../../store/save-entities';
import { useEditor } from '../basics/use-editor';

export const isSameEntity = (one: DirtyEntity, other: DirtyEntity): boolean =>
	(['kind', 'name', 'key', 'property'] as const).every((field) => one[field] === other[field]);

/**
 * Returns the records with unsaved changes, those of them that the user has unticked, and whether any others
 * remain. Each changed setting of the site counts as a record of its own.
 */
export function useIsDirty() {
	const { records, siteEdits, labels } = useEditor((_editor, site) => ({
		records: site.__experimentalGetDirtyEntityRecords(),
		siteEdits: site.getEntityRecordEdits('root', 'site', undefined),
		labels: site.getEntityConfig('root', 'site')?.meta?.labels as
			| Record<string, string>
			| undefined,
	}));
	const [unselectedEntities, setUnselected] = useState<readonly DirtyEntity[]>([]);
	const dirtyEntityRecords: readonly DirtyEntity[] = [
		...records.filter(({ kind, name }) => kind !== 'root' || name !== 'site'),
		...Object.keys(siteEdits ?? {}).map((property) => ({
			kind: 'root',
			name: 'site',
			title: labels?.[property] ?? property,
			property,
		})),
	];
	return {
		dirtyEntityRecords,
		isDirty: dirtyEntityRecords.some(
			(record) => !unselectedEntities.some((other) => isSameEntity(record, other)),
		),
		unselectedEntities,
		setUnselectedEntities: ({ title: _title, ...record }: DirtyEntity, checked: boolean) =>
			setUnselected((before) =>
				checked ? before.filter((other) => !isSameEntity(record, other)) : [...before, record],
			),
	};
}

export type DirtyState = ReturnType<typeof useIsDirty>;
