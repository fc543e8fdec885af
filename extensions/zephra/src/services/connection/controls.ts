// What the store's actions have done outside of it.
import { createRegistryControl } from '@veltrane/data';
import { addQueryArgs, isURL } from '@veltrane/url';
import { readGlobal } from '../../site/globals';
import { CONNECT_USER, FETCH_AUTHORIZATION_URL, REGISTER_SITE } from './action-types';
import { client } from './client';
import { STORE_ID } from './state';

/** Leaves the page that the editor runs in; throws where there is none. */
export function leavePage(url: string): void {
	const page = readGlobal<Location>('location');
	if (!page) {
		throw new Error('There is no page to leave.');
	}
	page.assign(url);
}

export interface Registering {
	registrationNonce?: string;
	redirectUri?: string;
}

export interface Connecting {
	/** Where in the editor the user began. */
	from?: string;
	redirectFunc?: (url: string) => void;
	redirectUri?: string;
}

export const controls = {
	[FETCH_AUTHORIZATION_URL]: ({ redirectUri }: { redirectUri?: string }) =>
		client.fetchAuthorizationUrl(redirectUri),

	[REGISTER_SITE]: ({ registrationNonce, redirectUri }: Registering) =>
		client.registerSite(registrationNonce, redirectUri),

	[CONNECT_USER]: createRegistryControl(
		({ resolveSelect }) =>
			async ({ from, redirectFunc = leavePage, redirectUri }: Connecting): Promise<string> => {
				const address: string | false =
					await resolveSelect(STORE_ID).getAuthorizationUrl(redirectUri);
				if (!address || !isURL(address)) {
					throw new TypeError('The site named no address for the authorization.');
				}
				// The service decodes it twice.
				const url = from ? addQueryArgs(address, { from: encodeURIComponent(from) }) : address;
				redirectFunc(url);
				return url;
			},
	),
};
