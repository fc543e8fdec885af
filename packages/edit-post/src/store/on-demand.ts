// Only the editor in a site's web page calls these functions. A phone's bundle runs an imported module only
// when one of its exports is first used, so the modules for meta boxes and post templates don't slow down a
// phone's start.
import { type Registry, createRegistrySelector } from '@veltrane/data';
import * as page from './meta-box-page';
import { findPostTemplate } from './post-template';

export const addToggles = (postType: string): void => page.addToggles(postType);

export const sendForms = (registry: Registry, locations: readonly string[]): Promise<void> =>
	page.sendForms(registry, locations);

export const getEditedPostTemplate = createRegistrySelector(
	(select) => (_state: unknown) => findPostTemplate(select),
);
