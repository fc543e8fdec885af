export class Api404Error extends Error {
	override name = 'Api404Error';
}

export class Api404AfterRedirectError extends Error {
	override name = 'Api404AfterRedirectError';
}

export class JsonParseError extends Error {
	override name = 'JsonParseError';
}

/** Its message is the address at which the request ended. */
export class JsonParseAfterRedirectError extends Error {
	override name = 'JsonParseAfterRedirectError';
}

export class FetchNetworkError extends Error {
	override name = 'FetchNetworkError';
}
