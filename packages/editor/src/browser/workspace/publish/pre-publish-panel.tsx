import { Icon } from '@veltrane/components/browser';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { veltrane } from '@veltrane/icons';
import { filterURLForDisplay } from '@veltrane/url';
import type { ReactNode } from 'react';
import { useEditor, useRight } from '../basics/use-editor';
import { PostSchedule, PostScheduleLabel } from '../status/post-schedule';
import { PostVisibilityChooser, PostVisibilityLabel } from '../status/post-visibility';
import { CheckPanel } from './check-panel';
import { ExternalMediaSuggestionPanel } from './external-media';
import { PostFormatSuggestionPanel } from './post-formats';
import { CategorySuggestionPanel, TagsSuggestionPanel } from './term-suggestions';

function getPrompt(canPublish: boolean, isBeingScheduled: boolean) {
	if (!canPublish)
		return [
			__('Are you ready to submit for review?'),
			__(
				'When you’re ready, submit your work for review, and an Editor will be able to approve it for you.',
			),
		];
	return isBeingScheduled
		? [
				__('Are you ready to schedule?'),
				__('Your work will be published at the specified date and time.'),
			]
		: [__('Are you ready to publish?'), __('Double-check your settings before publishing.')];
}

const BASE = ['root', '__unstableBase', undefined] as const;

function SiteCard() {
	const {
		site_icon_url: icon,
		name,
		home,
	} = useEditor((_editor, site) => site.getEntityRecord(...BASE)) ?? {};
	const isLoading = useEditor((_editor, site) => site.isResolving('getEntityRecord', [...BASE]));
	return (
		<div className="components-site-card">
			{!isLoading &&
				(icon ? (
					<img className="components-site-icon" alt={__('Site Icon')} src={icon} />
				) : (
					<Icon className="components-site-icon" size={36} icon={veltrane} />
				))}
			<div className="components-site-info">
				<span className="components-site-name">
					{decodeEntities(name ?? '') || __('(Untitled)')}
				</span>
				<span className="components-site-home">{home && filterURLForDisplay(home)}</span>
			</div>
		</div>
	);
}

/** The checks before a post is published. */
export function PrePublishPanel({ children }: { children?: ReactNode }) {
	const canPublish = useRight('publish');
	const [question, note] = getPrompt(
		canPublish,
		useEditor((editor) => editor.isEditedPostBeingScheduled()),
	);
	return (
		<div className="editor-post-publish-panel__prepublish">
			<div>
				<strong>{question}</strong>
			</div>
			<p>{note}</p>
			<SiteCard />
			<ExternalMediaSuggestionPanel />
			{canPublish && (
				<>
					<CheckPanel title={__('Visibility:')} value={<PostVisibilityLabel />}>
						<PostVisibilityChooser />
					</CheckPanel>
					<CheckPanel title={__('Publish:')} value={<PostScheduleLabel />}>
						<PostSchedule />
					</CheckPanel>
				</>
			)}
			<PostFormatSuggestionPanel />
			<TagsSuggestionPanel />
			<CategorySuggestionPanel />
			{children}
		</div>
	);
}
