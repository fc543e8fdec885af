// Only a site's page uses these functions, so a phone loads their modules at the first call.
import { type Registry, createRegistrySelector } from '@veltrane/data';
import * as page from './meta-box-page';
import { findPostTemplate } from './post-template';

export const addToggles = (postType: string): void => page.addToggles(postType);

export const sendForms = (registry: Registry, locations: readonly string[]): Promise<void> =>
	page.sendForms(registry, locations);

export const getEditedPostTemplate = createRegistrySelector(
	(select) => (_state: unknown) => findPostTemplate(select),
);
