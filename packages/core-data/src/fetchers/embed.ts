import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord } from '../entities/types';
import { request } from '@veltrane/fetch';

/** What the site the address is on tells of it: its title, a picture, how to show it in a post. */
export const fetchEmbed = (url: string): Promise<EntityRecord> =>
	request({ path: addQueryArgs('/oembed/1.0/proxy', { url }) });
