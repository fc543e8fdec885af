/** A REST request: a route with its query, and a body for the methods that carry one. */
export interface FetchOptions {
	path?: string;
	url?: string;
	/** The HTTP method. "GET" if absent. */
	method?: string;
	data?: unknown;
	/** Whether the request returns the parsed data (the default) or the response itself. */
	parse?: boolean;
	[option: string]: unknown;
}

export type FetchHandler = (options: FetchOptions) => Promise<unknown>;

const refuse: FetchHandler = () =>
	Promise.reject(new Error('No fetch handler is installed: call setFetchHandler first.'));

let handle = refuse;

/** Sets the handler for all later requests, in place of the previous one. */
export function setFetchHandler(handler: FetchHandler): void {
	handle = handler;
}

/** Passes the request to the installed handler and returns its promise. */
export function apiFetch<Answer = unknown>(options: FetchOptions): Promise<Answer> {
	return handle(options) as Promise<Answer>;
}
