import { __, _x, isRTL, sprintf } from '@veltrane/i18n';
import { getDate, getDateSettings, getDeviceOffset } from '@veltrane/core-data';
import { formatDate } from './format-date';

/* translators: a date with year and time, in pattern letters. */
const fullPattern = () => _x('F j, Y g:i\u00a0a', 'post schedule full date format');

/** Formats a date of the site with its year and the site's time zone. */
export function getFullPostScheduleLabel(date: string): string {
	const { abbr, offset, offsetFormatted } = getDateSettings().timezone;
	const zone =
		abbr && Number.isNaN(Number(abbr)) ? abbr : `UTC${offset < 0 ? '' : '+'}${offsetFormatted}`;
	const text = formatDate(fullPattern(), getDate(date));
	return isRTL() ? `${zone} ${text}` : `${text} ${zone}`;
}

/**
 * Returns when a post is published, in the shortest form that is clear to someone in this device's time zone.
 */
export function getPostScheduleLabel(
	date: string | null | undefined,
	{ isFloating = false, now = new Date() } = {},
): string {
	if (!date || isFloating) return __('Immediately');
	if (Number(getDateSettings().timezone.offset) !== getDeviceOffset(now))
		return getFullPostScheduleLabel(date);
	const moment = getDate(date);
	const isInDays = (days: number) =>
		moment.toDateString() ===
		new Date(now.getFullYear(), now.getMonth(), now.getDate() + days).toDateString();
	/* translators: a time of day, in pattern letters. */
	const time = formatDate(_x('g:i\u00a0a', 'post schedule time format'), moment);
	/* translators: %s: a time of day. */
	if (isInDays(0)) return sprintf(__('Today at %s'), time);
	/* translators: %s: a time of day. */
	if (isInDays(1)) return sprintf(__('Tomorrow at %s'), time);
	/* translators: a date of this year with its time, in pattern letters. */
	const ofThisYear = _x('F j g:i\u00a0a', 'post schedule date format without year');
	return formatDate(
		moment.getFullYear() === now.getFullYear() ? ofThisYear : fullPattern(),
		moment,
	);
}
