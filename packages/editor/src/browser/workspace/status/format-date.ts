import { getDateSettings, toWallTime } from '@veltrane/core-data';

const twoDigits = (number: number) => String(number).padStart(2, '0');
// Day and year are Gregorian numbers, also where a language prefers another calendar.
const formatOf = (options: Intl.DateTimeFormatOptions) =>
	new Intl.DateTimeFormat(getDateSettings().locale, {
		...options,
		calendar: 'gregory',
		timeZone: 'UTC',
	});

/** The month as it is declined beside a day ("5 marca", not "5 marzec"), where that is one word. */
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

/** A moment on the site's clock, by a pattern of letters; a backslash keeps the letter behind it. */
export function formatDate(pattern: string, date: Date): string {
	const wall = toWallTime(date);
	return pattern.replace(
		/\\(.)|[a-z]/gi,
		(letter, kept?: string) => kept ?? String(LETTERS[letter]?.(wall) ?? letter),
	);
}

/** Whether a pattern tells morning from afternoon. */
export const is12HourPattern = (pattern: string): boolean => /a/i.test(pattern.replace(/\\./g, ''));

const SECONDS = {
	year: 31_557_600,
	month: 2_629_800,
	day: 86_400,
	hour: 3600,
	minute: 60,
	second: 1,
} as const;

/** How long ago a moment was, in its largest unit: "2 days ago". */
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
