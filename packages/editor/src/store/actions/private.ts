import { store as preferencesStore } from '@veltrane/preferences';
import type { Action, PostId } from '../state';
import type { Thunk } from './thunk';

export const setCurrentTemplateId = (id?: PostId): Action => ({
	type: 'SET_CURRENT_TEMPLATE_ID',
	id,
});

const changeHidden =
	(change: (hidden: readonly string[], names: readonly string[]) => readonly string[]) =>
	(blockNames: string | readonly string[]): Thunk =>
	({ registry }) => {
		const names = typeof blockNames === 'string' ? [blockNames] : blockNames;
		const hidden = registry.select(preferencesStore).get('core', 'hiddenBlockTypes');
		registry
			.dispatch(preferencesStore)
			.set('core', 'hiddenBlockTypes', change((hidden ?? []) as readonly string[], names));
	};

/** Offers block types in the inserter again. */
export const showBlockTypes = changeHidden((hidden, names) =>
	hidden.filter((name) => !names.includes(name)),
);

export const hideBlockTypes = changeHidden((hidden, names) => [...new Set([...hidden, ...names])]);
