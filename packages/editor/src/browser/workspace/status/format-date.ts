import { getDateSettings, toWallTime } from '@veltrane/core-data';

const twoDigits = (number: number) => String(number).padStart(2, '0');
// Sets the calendar, because the numbers of the day and the year are Gregorian even in languages that prefer
// another calendar.
const formatOf = (options: Intl.DateTimeFormatOptions) =>
	new Intl.DateTimeFormat(getDateSettings().locale, {
		...options,
		calendar: 'gregory',
		timeZone: 'UTC',
	});

/**
 * Returns the name of the month in the form that it has beside a day ("5 marca", not "5 marzec"), if that
 * form is a single word.
 */
const monthName = (month: 'long' | 'short') => (wall: Date) =>
	formatOf({ month, day: 'numeric' })
		.formatToParts(wall)
		.find(({ type, value }) => type === 'month' && /^\p{L}+$/u.test(value))?.value ??
	formatOf({ month }).format(wall);
const hourOfTwelve = (wall: Date) => wall.getUTCHours() % 12 || 12;
const half = (wall: Date) => (wall.getUTCHours() < 12 ? 'am' : 'pm');

const LETTERS: Readonly<Record<string, (wall: Date) => string | number>> = {
	Y: (wall) => wall.getUTCFullYear(),
	F: monthName('long'),
	M: monthName('short'),
	n: (wall) => wall.getUTCMonth() + 1,
	m: (wall) => twoDigits(wall.getUTCMonth() + 1),
	j: (wall) => wall.getUTCDate(),
	d: (wall) => twoDigits(wall.getUTCDate()),
	G: (wall) => wall.getUTCHours(),
	H: (wall) => twoDigits(wall.getUTCHours()),
	g: hourOfTwelve,
	h: (wall) => twoDigits(hourOfTwelve(wall)),
	i: (wall) => twoDigits(wall.getUTCMinutes()),
	a: half,
	A: (wall) => half(wall).toUpperCase(),
};

/** Formats a date in the site's time zone, by a pattern of letters. A backslash keeps the letter after it. */
export function formatDate(pattern: string, date: Date): string {
	const wall = toWallTime(date);
	return pattern.replace(
		/\\(.)|[a-z]/gi,
		(letter, kept?: string) => kept ?? String(LETTERS[letter]?.(wall) ?? letter),
	);
}

/** Whether a pattern distinguishes between morning and afternoon. */
export const is12HourPattern = (pattern: string): boolean => /a/i.test(pattern.replace(/\\./g, ''));

const SECONDS = {
	year: 31_557_600,
	month: 2_629_800,
	day: 86_400,
	hour: 3600,
	minute: 60,
	second: 1,
} as const;

/** Returns how long ago a date was, in the largest possible unit, such as "2 days ago". */
export function formatTimeAgo(date: Date, now = new Date()): string {
	const seconds = (date.getTime() - now.getTime()) / 1000;
	const [unit, size] = Object.entries(SECONDS).find(
		([, length]) => Math.abs(seconds) >= length,
	) ?? ['second', 1];
	return new Intl.RelativeTimeFormat(getDateSettings().locale).format(
		Math.round(seconds / size),
		unit as keyof typeof SECONDS,
	);
}
