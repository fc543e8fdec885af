import type { BlockModel } from '../registration/block-model';
import * as socialLink from './index';
import { getNameBySite, getServices } from './services';

/** The name of a service's block type begins with this prefix, which is followed by the service's name. */
export const SERVICE_PREFIX = 'core/social-link-';

/** Returns a block type for each service by name, sorted by title. The inserter offers these types. */
export const getServiceModels = (): Record<string, () => BlockModel> =>
	Object.fromEntries(
		getServices()
			.map((service) => ({ service, key: sortingKey(service.title) }))
			.sort((one, other) => (one.key < other.key ? -1 : 1))
			.map(({ service }) => [SERVICE_PREFIX + service.name, () => modelOf(service)]),
	);

/**
 * Returns a text by which the titles can be sorted nearly as the language requires. The phone's own
 * comparison by language is slow.
 */
const sortingKey = (title: string) =>
	title
		.normalize('NFD')
		.replace(/[\u0300-\u036F]/g, '')
		.toLowerCase();

const modelOf = ({ name, icon }: ReturnType<typeof getServices>[number]): BlockModel => ({
	metadata: {
		...socialLink.metadata,
		name: SERVICE_PREFIX + name,
		supports: { ...socialLink.metadata.supports, inserter: true },
	},
	settings: {
		get title() {
			return getNameBySite(name);
		},
		icon: icon(),
		variations: [],
	},
});
