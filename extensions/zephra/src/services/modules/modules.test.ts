import { dispatch, resolveSelect, select } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { expect, it, vi } from 'vitest';
import { json } from '../connection/replies';
import { startSite } from '../testing';
import { store } from './store';

it('switches a module, and keeps its list when the site fails', async () => {
	const list = (activated: boolean) => ({ stats: { activated } });
	const { root, requests } = await startSite(
		[200, list(false)],
		[200],
		[200, list(true)],
		[500],
		[500],
	);
	setFetchHandler(({ path, method, data }) =>
		fetch(root + path!.slice(1), { method, body: JSON.stringify(data) }).then(json),
	);
	const { updateZephraModuleStatus, fetchModules } = dispatch(store);
	const modules = select(store);
	const status = () => [
		modules.isModuleActive('stats'),
		modules.isModuleUpdating('stats'),
		modules.areModulesLoading(),
	];
	expect(await resolveSelect(store).getZephraModules()).toEqual(list(false));

	const switching = updateZephraModuleStatus({ name: 'stats', active: true });
	expect(status()).toEqual([false, true, false]);
	expect(await switching).toBe(true);
	expect(requests[1]).toMatchObject({
		line: 'POST /zephra/v4/module/stats/active',
		body: '{"active":true}',
	});
	expect(await updateZephraModuleStatus({ name: 'stats', active: false })).toBe(false);
	expect(await fetchModules()).toBe(false);
	expect(status()).toEqual([true, false, false]);

	vi.stubGlobal('_currentSiteType', 'simple');
	expect([await fetchModules(), modules.isModuleActive('any'), requests.length]).toEqual([
		true,
		true,
		5,
	]);
});
