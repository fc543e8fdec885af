// The side effects that the actions of the connection store ask for.
import { createRegistryControl } from '@veltrane/data';
import { addQueryArgs, isURL } from '@veltrane/url';
import { readGlobal } from '../../site/globals';
import { CONNECT_USER, FETCH_AUTHORIZATION_URL, REGISTER_SITE } from './action-types';
import { client } from './client';
import { STORE_ID } from './state';

/** Leaves the web page that the editor runs in. Throws if there is none, as on a phone. */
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
	/** The part of the editor in which the user began to connect. */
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
				// `from` is encoded here and again by `addQueryArgs`, because the service decodes it twice.
				const url = from ? addQueryArgs(address, { from: encodeURIComponent(from) }) : address;
				redirectFunc(url);
				return url;
			},
	),
};
