import { setFetchHandler, type FetchOptions } from '@veltrane/fetch';
import { applyFilters } from '@veltrane/hooks';
import { fetchRequest, nextConnection, postRequest, type RequestFailure } from '@veltrane/host';

type Method = 'GET' | 'POST';

/** The paths that may go to the host, by method: a pattern may match anywhere in them. */
export type Endpoints = Record<Method, readonly RegExp[]>;

const supportedEndpoints: Endpoints = {
	GET: [/vt\/v2\/(media|categories|blocks|themes)/i, /vt\/v2\/search\?/i, /oembed\/1\.0\/proxy\?/i],
	POST: [],
};

/** What changes too often for the host to answer it from its cache. */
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

/** The host may have turned to another site: what it answers to earlier questions no longer counts. */
export function outdateAnswers(nextSite?: unknown): void {
	mounts++;
	site = nextSite;
}

/** What the host has at a path, of the site whose post is open when the answer comes. */
async function get(path: string): Promise<unknown> {
	const askedAt = mounts;
	const answer = Promise.resolve(fetchRequest(path, shouldEnableCaching(path)));
	await answer.catch(() => {});
	return askedAt === mounts ? answer : get(path);
}

/** Has the host answer every request of the fetch registry. */
export default function installFetchHandler(): void {
	setFetchHandler(fetchFromHost);
}

/**
 * Asks the host and answers with the value it gives. A failure with an HTTP status comes back as
 * the result, for callers to test; a request that got no answer is sent again, ever more patiently.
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
				// Without the query, which may hold what the user typed into a search.
				const request = `${method} ${path.split('?')[0]}`;
				console.warn(`The host ${isAnswered ? 'gave no JSON' : 'had no answer'} for ${request}.`);
			}
			// What the host has carried out must not be carried out again because its answer is unreadable.
			if (attempt > RETRIES || (isAnswered && method === 'POST')) {
				throw failure;
			}
			await nextConnection(RETRY_DELAY * attempt);
			// What was written for one site must not reach the next.
			if (method === 'POST' && site !== askedOf) {
				throw failure;
			}
		}
	}
}

function hasHttpStatus(failure: unknown): boolean {
	// Phones hand the codes of failures over as text.
	const code = Number((failure as RequestFailure | undefined)?.code);
	return code >= 400 && code <= 599;
}
