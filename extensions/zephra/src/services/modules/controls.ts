// The requests that the actions of the modules store yield. They are sent through the host app, unlike those
// of `client`.
import { apiFetch } from '@veltrane/fetch';

export const FETCH_ZEPHRA_MODULES = 'FETCH_ZEPHRA_MODULES';
export const UPDATE_ZEPHRA_MODULE_STATUS = 'UPDATE_ZEPHRA_MODULE_STATUS';

export interface ModuleStatus {
	name: string;
	active: boolean;
}

export const fetchZephraModules = () => ({ type: FETCH_ZEPHRA_MODULES });

export const updateZephraModuleStatus = (settings: ModuleStatus) => ({
	type: UPDATE_ZEPHRA_MODULE_STATUS,
	settings,
});

export const controls = {
	[FETCH_ZEPHRA_MODULES]: () => apiFetch({ path: '/zephra/v4/module/all', method: 'GET' }),

	[UPDATE_ZEPHRA_MODULE_STATUS]: ({ settings: { name, active } }: { settings: ModuleStatus }) =>
		apiFetch({
			path: `/zephra/v4/module/${encodeURIComponent(name)}/active`,
			method: 'POST',
			data: { active },
		}),
};
