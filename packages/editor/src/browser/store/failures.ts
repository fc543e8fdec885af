import { sprintf } from '@veltrane/i18n';

/** What to say when the site has refused one request of one, or some of several; the last two have a `%s`. */
export interface FailureTexts {
	one: string;
	several: string;
	withMessage: string;
	withMessages: string;
}

/** One text for all requests that failed, each of the site's messages in it once; nothing when none did. */
export function describeFailures(
	results: readonly PromiseSettledResult<unknown>[],
	texts: FailureTexts,
): string | undefined {
	const failures = results.filter((result) => result.status === 'rejected');
	if (failures.length === 0) return undefined;
	const messages = [...new Set<string>(failures.flatMap(({ reason }) => reason?.message || []))];
	if (results.length === 1) return messages[0] ?? texts.one;
	if (messages.length === 0) return texts.several;
	return sprintf(
		messages.length === 1 ? texts.withMessage : texts.withMessages,
		messages.join(','),
	);
}
