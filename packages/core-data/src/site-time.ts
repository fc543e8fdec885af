// A site writes its dates in its own local time, without a time zone.

export interface DateSettings {
	locale: string;
	/** The first day of the week. 0 is Sunday. */
	startOfWeek: number;
	formats: { time: string };
	timezone: {
		/** The name of the time zone, such as "Europe/Lisbon". Without a name, the offset applies all year. */
		string?: string;
		abbr: string;
		/** The site's offset from UTC in hours, positive to the east. */
		offset: number;
		offsetFormatted: string;
	};
}

const HOUR = 3_600_000;

let given: Partial<DateSettings> = {};

/** Sets how the site writes dates. If no time zone is given, that of this device is used. */
export function setDateSettings(settings: Partial<DateSettings>): void {
	given = settings;
}

/** Returns this device's offset from UTC in hours, positive to the east. */
export const getDeviceOffset = (date = new Date()): number => 0 - date.getTimezoneOffset() / 60;

export function getDateSettings(): DateSettings {
	const offset = getDeviceOffset();
	const timezone = { abbr: '', offset, offsetFormatted: String(offset) };
	return { locale: 'en', startOfWeek: 0, formats: { time: 'g:i a' }, timezone, ...given };
}

/** Returns the site's offset from UTC at the given moment, in milliseconds. */
function getOffset(date: Date): number {
	const { string: timeZone, offset = getDeviceOffset(date) } = given.timezone ?? {};
	if (!timeZone) return offset * HOUR;
	const name = date.toLocaleString('en', { timeZone, timeZoneName: 'longOffset' });
	const [, sign = '+', hours = 0, minutes = 0] = /GMT([+-])(\d+):(\d+)/.exec(name) ?? [];
	return (sign === '-' ? -HOUR : HOUR) * (Number(hours) + Number(minutes) / 60);
}

/** Returns the moment that a date of the site stands for. */
export function getDate(text: string): Date {
	if (/T.*(Z|[+-]\d\d:?\d\d)$/.test(text)) return new Date(text);
	const wall = Date.parse(`${text}Z`);
	if (Number.isNaN(wall)) return new Date(text);
	// The offset is calculated twice. Near a change to or from summer time, the first one may be that of the
	// other side of the change.
	return new Date(wall - getOffset(new Date(wall - getOffset(new Date(wall)))));
}

/** Returns a date whose UTC fields are the site's local time at the given moment. */
export const toWallTime = (date: Date): Date => new Date(date.getTime() + getOffset(date));
