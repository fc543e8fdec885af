import { additionalEntityConfigLoaders } from '../entities/loaders';
import type { EntityConfig } from '../entities/types';
import { registerSharedEntities } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import type { Args, Thunk } from './thunk';

type Loader = (typeof additionalEntityConfigLoaders)[number];

const loading = new Map<Loader, Promise<readonly EntityConfig[]>>();

/** Loads the configurations of entities. Calls at the same time share one request. */
function load(loader: Loader): Promise<readonly EntityConfig[]> {
	let entities = loading.get(loader);
	if (!entities) {
		entities = loader.loadEntities().finally(() => loading.delete(loader));
		loading.set(loader, entities);
	}
	return entities;
}

/**
 * Returns the configurations of a kind's entities. If the named entity isn't known yet, the configurations
 * are loaded, as some entities differ from site to site.
 */
export const getOrLoadEntitiesConfig =
	(kind: string, name?: string): Thunk<Promise<readonly EntityConfig[]>> =>
	async ({ select, dispatch }) => {
		const known = select.getEntitiesConfig(kind);
		if (known.some((entity) => entity.name === name)) {
			if (isSyncOn()) {
				await registerSharedEntities(known);
			}
			return known;
		}
		const loader = additionalEntityConfigLoaders.find(
			(candidate) =>
				candidate.kind === kind && (!name || !('name' in candidate) || candidate.name === name),
		);
		if (!loader) {
			return [];
		}
		const entities = await load(loader);
		if (isSyncOn()) {
			await registerSharedEntities(entities);
		}
		if (!entities.every((entity) => select.getEntitiesConfig(kind).includes(entity))) {
			dispatch.addEntities(entities);
		}
		return entities;
	};

/** Returns the configuration of one entity. Loads it if it is missing. */
export async function loadEntityConfig(
	dispatch: Args['dispatch'],
	kind: string,
	name: string,
): Promise<EntityConfig | undefined> {
	const entities = await dispatch.getOrLoadEntitiesConfig(kind, name);
	return entities.find((entity) => entity.kind === kind && entity.name === name);
}
