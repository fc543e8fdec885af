import type { BlockModel } from '../registration/block-model';
import * as socialLink from './index';
import { getNameBySite, getServices } from './services';

/** What stands before a service's name in that of its block type. */
export const SERVICE_PREFIX = 'core/social-link-';

/** A block type for each service by its name, in the order of their titles: these are what the inserter offers. */
export const getServiceModels = (): Record<string, () => BlockModel> =>
	Object.fromEntries(
		getServices()
			.map((service) => ({ service, key: sortingKey(service.title) }))
			.sort((one, other) => (one.key < other.key ? -1 : 1))
			.map(({ service }) => [SERVICE_PREFIX + service.name, () => modelOf(service)]),
	);

/** Orders these few titles nearly as the language would, which a phone takes its time to be asked. */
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
