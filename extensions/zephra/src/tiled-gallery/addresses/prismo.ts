// Builds addresses at which a server delivers a picture in another size.
import { safeEncodeURIComponent } from '@veltrane/url';
import { HOSTS } from '../../hosts';
import { createDebugLog } from '../../site/debug-log';
import { type Address, PLACEHOLDER_HOST, normalizePath, readAddress } from './read-address';

export type ResizeOptions = Readonly<Record<string, string | number | boolean>>;

const log = createDebugLog('prismo');

const PARAMETERS: Readonly<Record<string, string>> = {
	width: 'w',
	height: 'h',
	letterboxing: 'lb',
	removeLetterboxing: 'ulb',
};

const formEncode = (value: string | number | boolean) =>
	safeEncodeURIComponent(value)
		.replace(/[!'()~]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`)
		.replaceAll('%20', '+');

function toQuery(options: ResizeOptions): string {
	const named = new Map(
		Object.entries(options).map(([key, value]) => [PARAMETERS[key] ?? key, value]),
	);
	const pairs = Array.from(named, (pair) => pair.map(formEncode).join('='));
	return pairs.length > 0 ? `?${pairs.join('&')}` : '';
}

/**
 * Returns the CDN server for a path. It must always be the same server for the same path: saved posts contain
 * the server's name, and would otherwise become invalid.
 */
function chooseServer(path: string): string {
	let hash = 0x811c9dc5;
	for (let index = 0; index < path.length; index++) {
		hash = Math.imul(hash ^ path.charCodeAt(index), 0x01000193);
	}
	hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
	const drawn = (Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35) >>> 0) / 2 ** 32;
	const server = HOSTS.imageServers[Math.floor(drawn * HOSTS.imageServers.length)]!;
	log('determined server "%s" to use with "%s"', server, path);
	return server;
}

/** Returns the path under which the CDN serves a picture from another host. */
function toCdnPath({ scheme, user, hostname, port, path, fragment }: Address): string {
	if (scheme === 'blob') {
		return path.replace('://', '//');
	}
	return hostname === PLACEHOLDER_HOST ? path : `/${user}${hostname}${port}${path}${fragment}`;
}

/**
 * Returns the picture's address on the CDN. Returns null if the address is invalid, or has a query that isn't
 * the CDN's own.
 */
export function prismoUrl(imageUrl: string, options: ResizeOptions = {}): string | null {
	const address = readAddress(imageUrl);
	const isOnCdn = HOSTS.imageServers.some((server) => server === address?.hostname);
	if (!address || (!isOnCdn && address.query)) {
		return null;
	}
	const path = isOnCdn ? address.path : toCdnPath(address);
	const { host, hostname, ...parameters } = options;
	const { secure = true, ...others } = parameters;
	const server = hostname ?? host ?? (isOnCdn ? address.hostname : chooseServer(path));
	const query = toQuery({
		...(!isOnCdn && address.scheme === 'https' && { ssl: 1 }),
		...(secure ? parameters : others),
	});
	const url = `${secure ? 'https' : 'http'}://${server}${normalizePath(path)}${query}`;
	log('generated Prismo URL: %s', url);
	return url;
}

/**
 * Returns the picture's own address with these options as its only query. If the address has no host, the
 * result has none either.
 */
export function addResizeArgs(url: string, options: ResizeOptions = {}): string | null {
	const address = readAddress(url);
	if (!address) {
		return null;
	}
	const { scheme, hostname, path } = address;
	const origin = hostname === PLACEHOLDER_HOST ? '' : `${scheme}://${hostname}`;
	return origin + path + toQuery(options);
}

export const isHostedFileUrl = (url: string): boolean =>
	readAddress(url)?.hostname.endsWith(`.${HOSTS.hostedFiles}`) ?? false;
