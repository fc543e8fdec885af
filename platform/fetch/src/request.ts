import { type FetchOptions, apiFetch } from './handler';

/**
 * Whether the answer is a server's error: hosts return the server's report of a failure in place of the data.
 */
function isFailure(answer: unknown): boolean {
	const code = Number((answer as { code?: unknown } | null | undefined)?.code);
	return code >= 400 && code <= 599;
}

/** Sends the request. Fails if the server refuses it, even if the host returns the refusal as an answer. */
export async function request<Answer>(options: FetchOptions): Promise<Answer> {
	const answer = await apiFetch<Answer>(options);
	if (isFailure(answer)) {
		throw answer;
	}
	return answer;
}

const isNamed = (value: unknown): boolean => typeof value === 'string' || typeof value === 'number';

/**
 * Returns the records of a server's list in which the given fields are strings or numbers. The others are
 * left out, because a site's plug-ins may add incomplete records, and views don't expect them.
 */
export const readRecords = <Item extends object>(
	list: unknown,
	...fields: readonly (keyof Item)[]
): Item[] =>
	Object.values((list ?? {}) as Record<string, Item | null>).filter(
		(item): item is Item => item !== null && fields.every((field) => isNamed(item[field])),
	);
