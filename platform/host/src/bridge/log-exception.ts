import { bridge } from '../device';
import type { ExceptionReport } from './contract';

export type LogExceptionOptions = Pick<
	ExceptionReport,
	'context' | 'tags' | 'isHandled' | 'handledBy'
>;

const CAUSES_REPORTED = 3;

function describe(error: unknown, causesLeft = CAUSES_REPORTED): ExceptionReport {
	if (!(error instanceof Error)) return { type: typeof error, message: String(error) };
	const report: ExceptionReport = { type: error.name, message: error.message };
	if (error.stack) report.stack = error.stack;
	if (error.cause != null && causesLeft > 0) report.cause = describe(error.cause, causesLeft - 1);
	return report;
}

/**
 * Reports an error to the host. `callback` is called when the host has the report. If `options` are passed,
 * fields that they lack stay out of the report.
 */
export function logException(
	error: unknown,
	options: LogExceptionOptions = {
		context: {},
		tags: {},
		isHandled: false,
		handledBy: 'Unknown',
	},
	callback?: () => void,
): void {
	const { context, tags, isHandled, handledBy } = options;
	const report = describe(error);
	if (context) report.context = context;
	if (tags) report.tags = tags;
	if (isHandled !== undefined) report.isHandled = isHandled;
	if (handledBy !== undefined) report.handledBy = handledBy;
	bridge.logException(report, () => callback?.());
}
