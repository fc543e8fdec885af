import { type FetchOptions, apiFetch } from './handler';

/** Hosts answer with what the server said of a failure, where the data would be. */
function isFailure(answer: unknown): boolean {
	const code = Number((answer as { code?: unknown } | null | undefined)?.code);
	return code >= 400 && code <= 599;
}

/** Sends the request; fails whenever the server refuses, also when the host gives that as an answer. */
export async function request<Answer>(options: FetchOptions): Promise<Answer> {
	const answer = await apiFetch<Answer>(options);
	if (isFailure(answer)) {
		throw answer;
	}
	return answer;
}

const isNamed = (value: unknown): boolean => typeof value === 'string' || typeof value === 'number';

/**
 * The records of a list that the server gave, as far as these fields of theirs hold a text or a number. Plug-ins of
 * a site may leave holes in its lists, which no view has to expect.
 */
export const readRecords = <Item extends object>(
	list: unknown,
	...fields: readonly (keyof Item)[]
): Item[] =>
	Object.values((list ?? {}) as Record<string, Item | null>).filter(
		(item): item is Item => item !== null && fields.every((field) => isNamed(item[field])),
	);
