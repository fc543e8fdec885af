// What an operation makes of the site's reply.
import {
	Api404AfterRedirectError,
	Api404Error,
	JsonParseAfterRedirectError,
	JsonParseError,
} from './errors';

export type ReadReply<Value> = (reply: Response) => Promise<Value>;

/** The reply itself, unread, unless it tells of a failure. */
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

/** The body, whatever the status. */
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

/** A period that has a `response` holds the failure of the site's own request, and no figures. */
export async function stats(reply: Response): Promise<object> {
	const body = await json<Partial<Record<string, { response?: unknown }>>>(reply);
	const hasFigures = (period: string) => body[period] && body[period].response === undefined;
	return ['general', 'week', 'month'].some(hasFigures) ? body : {};
}
