import { type FetchOptions, apiFetch } from '@veltrane/fetch';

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
