// Sends requests to the plug-in's routes on the site directly, not through the host app.
import { FetchNetworkError } from './errors';
import { type ReadReply, json } from './replies';

function addCacheBuster(url: string): string {
	const [base, query] = url.split('?');
	return `${base}?${query ? `${query}&` : ''}_cacheBuster=${Date.now()}`;
}

const roots = { site: '', origin: '' };
let nonceHeader: Readonly<Record<string, string>> = {};
let transformGetUrl = addCacheBuster;

/** Each setting applies to the requests that start after it was set. */
export const setters = {
	setApiRoot: (root = ''): void => void (roots.site = root),
	/** Sets the root address of the search routes. */
	setVtnetOriginApiUrl: (root = ''): void => void (roots.origin = root),
	setApiNonce: (nonce?: string): void =>
		void (nonceHeader = nonce === undefined ? {} : { 'X-VT-Nonce': nonce }),
	setCacheBusterCallback: (transform: (url: string) => string): void =>
		void (transformGetUrl = transform),
};

function toUrl(route: string): string {
	// A segment "." or ".." leads to another route, and encoding doesn't prevent that.
	if (/(^|\/)\.\.?(\/|$)/.test(route)) {
		throw new Error(`"${route}" is no route.`);
	}
	return `${route.startsWith('search/') ? roots.origin : roots.site}zephra/v4/${route}`;
}

export async function get<Value = unknown>(
	route: string,
	read: ReadReply<Value> = json,
	addQuery = (url: string) => url,
): Promise<Value> {
	const url = transformGetUrl(addQuery(toUrl(route)));
	return read(await fetch(url, { credentials: 'same-origin', headers: nonceHeader }));
}

export async function post<Value = unknown>(
	route: string,
	body?: object,
	read: ReadReply<Value> = json,
): Promise<Value> {
	const reply = await fetch(toUrl(route), {
		method: 'post',
		credentials: 'same-origin',
		headers: { ...nonceHeader, 'Content-type': 'application/json' },
		body: JSON.stringify(body),
	}).catch(() => {
		throw new FetchNetworkError();
	});
	return read(reply);
}
