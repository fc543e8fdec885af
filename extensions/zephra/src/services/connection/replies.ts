// The functions with which the client's requests read the site's replies.
import {
	Api404AfterRedirectError,
	Api404Error,
	JsonParseAfterRedirectError,
	JsonParseError,
} from './errors';

export type ReadReply<Value> = (reply: Response) => Promise<Value>;

/** Returns the reply with its body unread. Rejects if the status is that of a failure. */
export async function statusOnly(reply: Response): Promise<Response> {
	if (reply.ok) {
		return reply;
	}
	if (reply.status === 404) {
		throw reply.redirected ? new Api404AfterRedirectError('true') : new Api404Error();
	}
	const body: { message?: string } | null = await reply.json().catch(() => {
		throw new JsonParseError();
	});
	const error = new Error(`${body?.message ?? 'The request failed'} (Status ${reply.status})`);
	throw Object.assign(error, { name: 'ApiError', response: body });
}

/** Returns the body as JSON, whatever the status of the reply. */
export const jsonOnly = <Value = unknown>(reply: Response): Promise<Value> =>
	reply.json().catch(() => {
		throw reply.redirected ? new JsonParseAfterRedirectError(reply.url) : new JsonParseError();
	});

export const json = async <Value = unknown>(reply: Response): Promise<Value> =>
	jsonOnly<Value>(await statusOnly(reply));

export const dataField: ReadReply<unknown> = async (reply) =>
	(await json<{ data: unknown }>(reply)).data;

export const dataParsed: ReadReply<unknown> = async (reply) =>
	JSON.parse(String(await dataField(reply)));

/**
 * Returns the site's statistics, or an empty object if there are none. A period with a `response` contains
 * the failure of the site's own request instead of figures.
 */
export async function stats(reply: Response): Promise<object> {
	const body = await json<Partial<Record<string, { response?: unknown }>>>(reply);
	const hasFigures = (period: string) => body[period] && body[period].response === undefined;
	return ['general', 'week', 'month'].some(hasFigures) ? body : {};
}
