export class Api404Error extends Error {
	override name = 'Api404Error';
}

export class Api404AfterRedirectError extends Error {
	override name = 'Api404AfterRedirectError';
}

export class JsonParseError extends Error {
	override name = 'JsonParseError';
}

/** Thrown if a redirected request doesn't return JSON. The message is the address that it was redirected to. */
export class JsonParseAfterRedirectError extends Error {
	override name = 'JsonParseAfterRedirectError';
}

export class FetchNetworkError extends Error {
	override name = 'FetchNetworkError';
}
