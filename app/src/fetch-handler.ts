import { setFetchHandler, type FetchOptions } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import { fetchRequest, nextConnection, postRequest, type RequestFailure } from '@veltrane/host';

type Method = 'GET' | 'POST';

/** The REST paths that may be requested from the host, by method. A pattern may match any part of a path. */
export type Endpoints = Record<Method, readonly RegExp[]>;

const supportedEndpoints: Endpoints = {
	GET: [/vt\/v2\/(media|categories|blocks|themes)/i, /vt\/v2\/search\?/i, /oembed\/1\.0\/proxy\?/i],
	POST: [],
};

/** Paths whose content changes too often for the host to answer from its cache. */
const uncachedEndpoints: readonly RegExp[] = [/vt\/v2\/blocks/i, /oembed\/1\.0\/proxy\?/i];

const RETRIES = 20;
const RETRY_DELAY = 1000;

const matches = (path: string, patterns: readonly RegExp[]) =>
	patterns.some((pattern) => path.search(pattern) >= 0);

export function isMethodSupported(method: string): method is Method {
	return method === 'GET' || method === 'POST';
}

export function isPathSupported(path: string, method: Method): boolean {
	const endpoints = applyFilters('native.supported_endpoints', supportedEndpoints);
	return matches(path, endpoints[method]);
}

export function shouldEnableCaching(path: string): boolean {
	return !matches(path, applyFilters('native.disabled_caching_endpoints', uncachedEndpoints));
}

let mounts = 0;
let site: unknown;

/** Marks the pending requests as outdated, because the host may have switched to another site. */
export function outdateAnswers(nextSite?: unknown): void {
	mounts++;
	site = nextSite;
}

/**
 * Requests a path from the host. If the editor was mounted again before the answer came, the request is
 * repeated: the answer may be that of another site.
 */
async function get(path: string): Promise<unknown> {
	const askedAt = mounts;
	const answer = Promise.resolve(fetchRequest(path, shouldEnableCaching(path)));
	await answer.catch(() => {});
	return askedAt === mounts ? answer : get(path);
}

/** Sends all requests that are made through `apiFetch` to the host. */
export default function installFetchHandler(): void {
	setFetchHandler(fetchFromHost);
}

/**
 * Sends a request to the host and returns the answer. If the answer is a failure with an HTTP status, it is
 * returned as well, for callers to test. A request without an answer is repeated after ever longer waits.
 */
async function fetchFromHost({ path = '', method = 'GET', data }: FetchOptions): Promise<unknown> {
	const askedOf = site;
	for (let attempt = 1; ; attempt++) {
		if (!isMethodSupported(method)) {
			throw `Unsupported method: ${method}`;
		}
		if (!isPathSupported(path, method)) {
			throw `Unsupported path for method ${method}: ${path}`;
		}

		let isAnswered = false;
		try {
			const answer = await (method === 'GET' ? get(path) : postRequest(path, data));
			isAnswered = true;
			return typeof answer === 'string' ? JSON.parse(answer) : answer;
		} catch (failure) {
			if (hasHttpStatus(failure)) {
				return failure;
			}
			if (attempt === 1) {
				// The query isn't logged, because it may hold what the user typed into a search.
				const request = `${method} ${path.split('?')[0]}`;
				console.warn(`The host ${isAnswered ? 'gave no JSON' : 'had no answer'} for ${request}.`);
			}
			// A POST that the host has carried out isn't repeated, even if the answer is unreadable.
			if (attempt > RETRIES || (isAnswered && method === 'POST')) {
				throw failure;
			}
			await nextConnection(RETRY_DELAY * attempt);
			// Content that was written for one site must not be posted to the next.
			if (method === 'POST' && site !== askedOf) {
				throw failure;
			}
		}
	}
}

function hasHttpStatus(failure: unknown): boolean {
	// Phones pass the code of a failure as a string.
	const code = Number((failure as RequestFailure | undefined)?.code);
	return code >= 400 && code <= 599;
}
