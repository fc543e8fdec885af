import type { BlockEditProps } from '@veltrane/block-editor';
import { Placeholder, Spinner } from '@veltrane/components/browser';
import { useEntityRecords } from '@veltrane/core-data/react';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { calendar } from '@veltrane/icons';
import type { CalendarAttributes } from '../../calendar';
import { Preview } from './preview';

const ANY_PUBLISHED = { status: 'publish', per_page: 1 };

/**
 * Shows the month of the open post's date. If the open content isn't a post, shows the month in the block's
 * attributes.
 */
export function CalendarEdit({ attributes }: BlockEditProps<CalendarAttributes>) {
	const { records, hasResolved } = useEntityRecords('postType', 'post', ANY_PUBLISHED);
	const date: string | undefined = useSelect((select) => {
		const editor = select('core/editor');
		return editor?.getEditedPostAttribute('type') === 'post'
			? editor.getEditedPostAttribute('date')
			: undefined;
	}, []);
	if (!hasResolved || !records?.length) {
		return (
			<Placeholder icon={calendar} label={__('Calendar')}>
				{hasResolved ? __('No published posts found.') : <Spinner />}
			</Placeholder>
		);
	}
	const day = date ? new Date(date) : undefined;
	return (
		<Preview
			block="core/calendar"
			attributes={{
				...attributes,
				...(day && { year: day.getFullYear(), month: day.getMonth() + 1 }),
			}}
		/>
	);
}
