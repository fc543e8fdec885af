import { afterEach, expect, it } from 'vitest';
import { getDate, getDeviceOffset, setDateSettings } from '@veltrane/core-data';
import { formatDate, is12HourPattern } from './format-date';
import { getPostScheduleLabel } from './schedule-label';

const now = new Date(2024, 11, 30, 10);
const label = (date: string | null) =>
	getPostScheduleLabel(date, { now }).replaceAll('\u00a0', ' ');
const setZone = (offset: number, zone = {}) =>
	setDateSettings({ timezone: { abbr: '', offset, offsetFormatted: String(offset), ...zone } });

afterEach(() => setDateSettings({}));

it.each([
	[null, 'Immediately'],
	['2024-12-30T15:05:00', 'Today at 3:05 pm'],
	['2024-12-31T00:00:00', 'Tomorrow at 12:00 am'],
	['2024-12-01T09:30:00', 'December 1 9:30 am'],
	['2025-01-02T12:00:00', 'January 2, 2025 12:00 pm'],
])('words %s for a device in the zone of the site', (date, words) => {
	setZone(getDeviceOffset(now));
	expect(label(date)).toBe(words);
});

it('names the zone of a site elsewhere, and keeps the time on its clocks', () => {
	setZone(-3.25, { abbr: '-03' });
	expect(label('2024-12-30T15:05:00')).toBe('December 30, 2024 3:05 pm UTC-3.25');
	setZone(1.25, { abbr: 'CET', string: 'Europe/Berlin' });
	expect(label('2024-07-01T23:30:00')).toBe('July 1, 2024 11:30 pm CET');
	expect(
		['2024-03-31T01:30:00', '2024-03-31T03:30:00'].map((date) => getDate(date).toISOString()),
	).toEqual(['2024-03-31T00:30:00.000Z', '2024-03-31T01:30:00.000Z']);
});

it.each([
	['pl', 'j F', '5 marca'],
	['ca', String.raw`j \d\e F`, '5 de març'],
	['ja', 'Fj日', '3月5日'],
	['fa', 'j F', '5 مارس'],
])('names the month in %s as it stands beside its day', (locale, pattern, words) => {
	setDateSettings({ locale });
	expect(formatDate(pattern, getDate('2024-03-05T09:00:00'))).toBe(words);
});

it('keeps the letters of a pattern that stand behind a backslash', () => {
	expect(formatDate(String.raw`j \d\e F \d\e Y H:i`, getDate('2024-05-04T09:00:00'))).toBe(
		'4 de May de 2024 09:00',
	);
	expect(['g:i A', String.raw`\a H:i`, String.raw`\\a`].map(is12HourPattern)).toEqual([
		true,
		false,
		true,
	]);
});
