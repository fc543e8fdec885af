import { sprintf } from '@veltrane/i18n';

/**
 * The texts that tell about failed requests: `one` if there was a single request, the others if there were
 * several. `withMessage` and `withMessages` have a `%s` for what the site says.
 */
export interface FailureTexts {
	one: string;
	several: string;
	withMessage: string;
	withMessages: string;
}

/**
 * Returns one text about all failed requests, which contains each of the site's messages once. Returns
 * undefined if no request failed.
 */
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
