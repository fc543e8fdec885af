/** A REST request: a route with its query, and a body for the methods that carry one. */
export interface FetchOptions {
	path?: string;
	url?: string;
	/** "GET" when absent. */
	method?: string;
	data?: unknown;
	/** Whether the answer is wanted as a value (the default) or as the response itself. */
	parse?: boolean;
	[option: string]: unknown;
}

export type FetchHandler = (options: FetchOptions) => Promise<unknown>;

const refuse: FetchHandler = () =>
	Promise.reject(new Error('No fetch handler is installed: call setFetchHandler first.'));

let handle = refuse;

/** Every later request goes to `handler`, which replaces the previous one. */
export function setFetchHandler(handler: FetchHandler): void {
	handle = handler;
}

/** Hands the request to the installed handler and answers with its promise. */
export function apiFetch<Answer = unknown>(options: FetchOptions): Promise<Answer> {
	return handle(options) as Promise<Answer>;
}
