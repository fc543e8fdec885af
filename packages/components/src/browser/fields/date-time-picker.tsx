import {
	type CalendarDateTime,
	getLocalTimeZone,
	now,
	parseDate,
	parseDateTime,
	toCalendarDate,
	toCalendarDateTime,
} from '@internationalized/date';
import { useEvent } from '@veltrane/compose';
import { __, isRTL } from '@veltrane/i18n';
import { chevronLeft, chevronRight } from '@veltrane/icons';
import { useEffect, useState } from 'react';
import * as Aria from 'react-aria-components';
import { Icon } from '../basics/icon';
import { labelClass } from './base-control';

export interface DateTimePickerProps {
	/** The date and time without a time zone, such as "2024-05-17T09:30:00". The default is the current time. */
	currentDate?: string | null;
	onChange: (date: string) => void;
	is12Hour?: boolean;
	/** The first day of the week, where 0 is Sunday. */
	startOfWeek?: number;
	/** Days that are marked in the calendar, as dates and times without a time zone. */
	events?: readonly { date: string | null }[];
	/** Called with a date of the month that the calendar shows, whenever it turns to another day. */
	onMonthPreviewed?: (date: string) => void;
}

const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

function read(date: string | null | undefined): CalendarDateTime {
	try {
		return parseDateTime(date!.slice(0, 19));
	} catch {
		return toCalendarDateTime(now(getLocalTimeZone())).set({ millisecond: 0 });
	}
}

/** A field and a calendar for a date and a time of day, without a time zone. */
export function DateTimePicker({
	currentDate,
	onChange,
	is12Hour,
	startOfWeek = 0,
	events = [],
	onMonthPreviewed,
}: DateTimePickerProps) {
	const value = read(currentDate);
	const day = toCalendarDate(value).toString();
	const [shownDay, setShownDay] = useState(day);
	const show = useEvent((next: string) => {
		setShownDay(next);
		onMonthPreviewed?.(`${next}T00:00:00`);
	});
	// The calendar turns to a date that is typed or set from outside. Otherwise, a click on a day would take
	// back the typed month.
	useEffect(() => {
		// A year of fewer than four digits is still being typed.
		if (day >= '1000') show(day);
	}, [day, show]);
	const marked = new Set(events.map(({ date }) => date?.slice(0, 10)));
	const [back, forward] = isRTL() ? [chevronRight, chevronLeft] : [chevronLeft, chevronRight];
	return (
		<div className="components-datetime">
			<Aria.DateField
				value={value}
				granularity="minute"
				hourCycle={is12Hour ? 12 : 24}
				onChange={(date) => date && onChange(date.toString())}
				className="components-base-control"
			>
				<Aria.Label className={labelClass()}>{__('Date and time')}</Aria.Label>
				<Aria.DateInput className="components-input components-datetime__field">
					{(segment) => <Aria.DateSegment segment={segment} />}
				</Aria.DateInput>
			</Aria.DateField>
			<Aria.Calendar
				aria-label={__('Calendar')}
				value={toCalendarDate(value)}
				focusedValue={parseDate(shownDay)}
				firstDayOfWeek={WEEKDAYS[startOfWeek]}
				onChange={(chosen) => onChange(toCalendarDateTime(chosen, value).toString())}
				onFocusChange={(next) => show(next.toString())}
			>
				<div className="components-datetime__month">
					<Aria.Button
						slot="previous"
						aria-label={__('View previous month')}
						className="components-button is-icon is-compact"
					>
						<Icon icon={back} />
					</Aria.Button>
					<Aria.Heading className="components-heading" />
					<Aria.Button
						slot="next"
						aria-label={__('View next month')}
						className="components-button is-icon is-compact"
					>
						<Icon icon={forward} />
					</Aria.Button>
				</div>
				<Aria.CalendarGrid>
					{(date) => (
						<Aria.CalendarCell
							date={date}
							className="components-datetime__day"
							data-has-events={marked.has(date.toString()) || undefined}
						/>
					)}
				</Aria.CalendarGrid>
			</Aria.Calendar>
		</div>
	);
}
