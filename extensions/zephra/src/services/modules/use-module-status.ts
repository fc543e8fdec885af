import { useDispatch, useSelect } from '@veltrane/data/react';
import { useCallback, useMemo } from 'react';
import { store } from './store';

/** Returns the state of a module, and the function that switches the module on or off. */
export function useModuleStatus(name: string) {
	const status = useSelect(
		(select) => ({
			isLoadingModules: select(store).areModulesLoading(),
			isChangingStatus: select(store).isModuleUpdating(name),
			isModuleActive: select(store).isModuleActive(name),
		}),
		[name],
	);
	const { updateZephraModuleStatus } = useDispatch(store);
	const changeStatus = useCallback(
		(active: boolean) => updateZephraModuleStatus({ name, active }),
		[name, updateZephraModuleStatus],
	);
	return useMemo(() => ({ ...status, changeStatus }), [changeStatus, status]);
}
