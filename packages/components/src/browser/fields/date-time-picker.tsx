import {
	type CalendarDateTime,
	getLocalTimeZone,
	now,
	parseDateTime,
	toCalendarDate,
	toCalendarDateTime,
} from '@internationalized/date';
import { __, isRTL } from '@veltrane/i18n';
import { chevronLeft, chevronRight } from '@veltrane/icons';
import * as Aria from 'react-aria-components';
import { Icon } from '../basics/icon';
import { labelClass } from './base-control';

export interface DateTimePickerProps {
	/** A time on the wall, "2024-05-17T09:30:00"; now without one. */
	currentDate?: string | null;
	onChange: (date: string) => void;
	is12Hour?: boolean;
	/** 0 is Sunday. */
	startOfWeek?: number;
	/** Days that get a mark, as times on the wall. */
	events?: readonly { date: string | null }[];
	/** Gets a day of the month that is turned to. */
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

/** A day and a time of day, in no particular zone. */
export function DateTimePicker({
	currentDate,
	onChange,
	is12Hour,
	startOfWeek = 0,
	events = [],
	onMonthPreviewed,
}: DateTimePickerProps) {
	const value = read(currentDate);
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
				firstDayOfWeek={WEEKDAYS[startOfWeek]}
				onChange={(day) => onChange(toCalendarDateTime(day, value).toString())}
				onFocusChange={(day) => onMonthPreviewed?.(toCalendarDateTime(day).toString())}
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
