import {
	Icon,
	__experimentalHStack as HStack,
	__experimentalHeading as Heading,
} from '@veltrane/components/browser';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import {
	GLOBAL_POST_TYPES,
	PATTERN_POST_TYPE,
	TEMPLATE_POST_TYPES,
} from '../../../store/constants';
import { useEditor } from '../basics/use-editor';

/** The heading of the post's sidebar. */
export function PostCardPanel({ actions }: { actions?: ReactNode }) {
	const { title, icon, isSynced, isFrontPage, isPostsPage } = useEditor((editor, site) => {
		const [type, id] = [editor.getCurrentPostType()!, editor.getCurrentPostId()!];
		const post = site.getEditedEntityRecord('postType', type, id) || {};
		const settings = site.getEditedEntityRecord('root', 'site', undefined) || {};
		const isUnsynced = [
			editor.getEditedPostAttribute('meta')?.vt_pattern_sync_status,
			post.vt_pattern_sync_status,
		].includes('unsynced');
		return {
			title:
				(TEMPLATE_POST_TYPES.includes(type) && editor.__experimentalGetTemplateInfo(post).title) ||
				editor.getEditedPostAttribute('title'),
			icon: editor.getPostIcon(type, { area: post.area }),
			isSynced: type === PATTERN_POST_TYPE ? !isUnsynced : GLOBAL_POST_TYPES.includes(type),
			isFrontPage: settings.page_on_front === id,
			isPostsPage: settings.page_for_posts === id,
		};
	});
	return (
		<HStack align="flex-start" className="editor-post-card-panel">
			<Icon icon={icon} className={clsx('editor-post-card-panel__icon', isSynced && 'is-sync')} />
			<Heading className="editor-post-card-panel__title">
				{title ? decodeEntities(title) : __('No Title')}
				{isFrontPage && (
					<span className="editor-post-card-panel__title-badge">{__('Front Page')}</span>
				)}
				{isPostsPage && (
					<span className="editor-post-card-panel__title-badge">{__('Posts Page')}</span>
				)}
			</Heading>
			{actions}
		</HStack>
	);
}
