import { __experimentalText as Text } from '@veltrane/components/browser';
import { __, _n, sprintf } from '@veltrane/i18n';
import { getDate, getDateSettings } from '@veltrane/core-data';
import { TEMPLATE_POST_TYPES } from '../../../store/constants';
import { useReading } from '../basics/reading';
import { useAttribute, useEditor } from '../basics/use-editor';
import { useSettledContent } from '../basics/use-settled-content';
import { formatTimeAgo } from '../status/format-date';

/** Shows how long the post is, unless its content comes from other posts. */
export function PostContentInformation() {
	const isFilled = useEditor((editor, site) => {
		const isPostsPage =
			Number(editor.getCurrentPostId()) ===
			site.getEntityRecord('root', 'site', undefined)?.page_for_posts;
		return isPostsPage || TEMPLATE_POST_TYPES.includes(editor.getCurrentPostType()!);
	});
	const content = useSettledContent();
	const { words, minutes } = useReading(isFilled ? '' : content);
	if (words === 0) return null;
	const { locale } = getDateSettings();
	/* translators: %s: the number of words. */
	const length = sprintf(_n('%s word', '%s words', words), words.toLocaleString(locale));
	/* translators: %s: the number of minutes. */
	const time =
		minutes <= 1
			? __('1 minute')
			: sprintf(_n('%s minute', '%s minutes', minutes), minutes.toLocaleString(locale));
	return (
		<div className="editor-post-content-information">
			<Text variant="muted">
				{
					/* translators: 1: a number of words. 2: a number of minutes. */ sprintf(
						__('%1$s, %2$s read time.'),
						length,
						time,
					)
				}
			</Text>
		</div>
	);
}

export function PostLastEditedPanel() {
	const modified: string | undefined = useAttribute('modified');
	return (
		modified && (
			<div className="editor-post-last-edited-panel">
				<Text variant="muted">
					{
						/* translators: %s: how long ago, such as "2 days ago". */ sprintf(
							__('Last edited %s.'),
							formatTimeAgo(getDate(modified)),
						)
					}
				</Text>
			</div>
		)
	);
}
