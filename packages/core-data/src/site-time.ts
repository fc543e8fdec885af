// A site writes its dates as times on its own wall, without a zone.

export interface DateSettings {
	locale: string;
	/** 0 is Sunday. */
	startOfWeek: number;
	formats: { time: string };
	timezone: {
		/** Such as "Europe/Lisbon"; without one, the offset holds all year. */
		string?: string;
		abbr: string;
		/** Hours east of UTC. */
		offset: number;
		offsetFormatted: string;
	};
}

const HOUR = 3_600_000;

let given: Partial<DateSettings> = {};

/** Says how the site tells the time; what isn't said is as on this device. */
export function setDateSettings(settings: Partial<DateSettings>): void {
	given = settings;
}

/** This device's hours east of UTC. */
export const getDeviceOffset = (date = new Date()): number => 0 - date.getTimezoneOffset() / 60;

export function getDateSettings(): DateSettings {
	const offset = getDeviceOffset();
	const timezone = { abbr: '', offset, offsetFormatted: String(offset) };
	return { locale: 'en', startOfWeek: 0, formats: { time: 'g:i a' }, timezone, ...given };
}

/** How far the site's clocks are ahead of UTC at a moment, in milliseconds. */
function getOffset(date: Date): number {
	const { string: timeZone, offset = getDeviceOffset(date) } = given.timezone ?? {};
	if (!timeZone) return offset * HOUR;
	const name = date.toLocaleString('en', { timeZone, timeZoneName: 'longOffset' });
	const [, sign = '+', hours = 0, minutes = 0] = /GMT([+-])(\d+):(\d+)/.exec(name) ?? [];
	return (sign === '-' ? -HOUR : HOUR) * (Number(hours) + Number(minutes) / 60);
}

/** The moment that a date of the site stands for. */
export function getDate(text: string): Date {
	if (/T.*(Z|[+-]\d\d:?\d\d)$/.test(text)) return new Date(text);
	const wall = Date.parse(`${text}Z`);
	if (Number.isNaN(wall)) return new Date(text);
	// Twice: around a change of the clocks, the first guess lies on the wrong side of it.
	return new Date(wall - getOffset(new Date(wall - getOffset(new Date(wall)))));
}

/** A date whose UTC fields are what the site's clocks show at that moment. */
export const toWallTime = (date: Date): Date => new Date(date.getTime() + getOffset(date));
