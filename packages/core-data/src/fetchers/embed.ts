import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord } from '../entities/types';
import { request } from '@veltrane/fetch';

/**
 * Fetches what the address's own site says about embedding it: a title, a picture, and how to show it in a
 * post.
 */
export const fetchEmbed = (url: string): Promise<EntityRecord> =>
	request({ path: addQueryArgs('/oembed/1.0/proxy', { url }) });
