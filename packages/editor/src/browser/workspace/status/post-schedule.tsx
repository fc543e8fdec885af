import {
	Button,
	DateTimePicker,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { getDateSettings, toWallTime } from '@veltrane/core-data';
import { PopoverHeader } from '../basics/popover-header';
import { useAttribute, useEditor, useEditorActions } from '../basics/use-editor';
import { is12HourPattern } from './format-date';
import { getFullPostScheduleLabel, getPostScheduleLabel } from './schedule-label';

export function usePostScheduleLabel({ full = false } = {}): string {
	const date = useAttribute('date');
	const isFloating = useEditor((editor) => editor.isEditedPostDateFloating());
	return full && date ? getFullPostScheduleLabel(date) : getPostScheduleLabel(date, { isFloating });
}

export const PostScheduleLabel = (options: { full?: boolean }) => usePostScheduleLabel(options);

/** Returns the first and the last moment of a month such as "2024-05". */
function boundsOf(month: string) {
	const [year = 0, number = 0] = month.split('-').map(Number);
	return {
		after: `${month}-01T00:00:00`,
		before: `${month}-${new Date(year, number, 0).getDate()}T23:59:59`,
	};
}

interface PostScheduleProps {
	onClose?: () => void;
	showPopoverHeaderActions?: boolean;
	/** Whether the header is left out. */
	isCompact?: boolean;
}

/** A control for the publication date. Days with other posts are marked. */
export function PrivatePostSchedule({
	onClose,
	showPopoverHeaderActions,
	isCompact,
}: PostScheduleProps) {
	const { editPost } = useEditorActions();
	const [today] = useState(() => toWallTime(new Date()).toISOString());
	const date: string = useAttribute('date') || today;
	const [month, setMonth] = useState(date.slice(0, 7));
	const events = useEditor((editor, site) =>
		site.getEntityRecords('postType', editor.getCurrentPostType()!, {
			status: 'publish,future',
			...boundsOf(month),
			exclude: [editor.getCurrentPostId()],
			per_page: 100,
			_fields: 'id,date',
		}),
	);
	const { formats, startOfWeek } = getDateSettings();
	const now = (
		<Button size="small" variant="tertiary" onClick={() => editPost({ date: null })}>
			{__('Now')}
		</Button>
	);
	return (
		<VStack spacing={3}>
			{!isCompact && (
				<PopoverHeader
					title={__('Publish')}
					actions={showPopoverHeaderActions && now}
					onClose={onClose}
				/>
			)}
			<DateTimePicker
				currentDate={date}
				onChange={(chosen) => editPost({ date: chosen })}
				is12Hour={is12HourPattern(formats.time)}
				startOfWeek={startOfWeek}
				events={(events ?? []) as readonly { date: string | null }[]}
				onMonthPreviewed={(day) => setMonth(day.slice(0, 7))}
			/>
		</VStack>
	);
}

export const PostSchedule = (props: PostScheduleProps) => (
	<PrivatePostSchedule {...props} showPopoverHeaderActions isCompact={false} />
);
