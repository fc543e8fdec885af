import { Button, CheckboxControl, Spinner } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { usePrevious } from '@veltrane/compose';
import { type ComponentProps, type ComponentType, useEffect } from 'react';
import { DialogArea } from '../basics/dialog-area';
import { useEditor, useEditorActions, usePostType } from '../basics/use-editor';
import { PrePublishPanel } from './pre-publish-panel';
import { PostPublishButton } from './publish-button';
import { readPublishing } from './rules';
import { PublishSummaryPanel } from './summary-panel';

export interface PostPublishPanelProps extends Omit<ComponentProps<'div'>, 'onClose'> {
	onClose: () => void;
	forceIsDirty?: boolean;
	PrePublishExtension?: ComponentType;
	PostPublishExtension?: ComponentType;
}

const CLASS = 'editor-post-publish-panel';

/**
 * The checks before publishing, and the summary afterwards. Editing a post that is published or scheduled
 * closes the panel.
 */
export function PostPublishPanel({
	onClose,
	forceIsDirty,
	PrePublishExtension,
	PostPublishExtension,
	...props
}: PostPublishPanelProps) {
	const { enablePublishSidebar, disablePublishSidebar, takePressBack } = useEditorActions();
	const post = useEditor((editor) => ({
		...readPublishing(editor),
		isScheduled: editor.isCurrentPostScheduled(),
		isPressSent: editor.isPressSent(),
		isAlwaysShown: editor.isPublishSidebarEnabled(),
	}));
	const isViewable = usePostType()?.viewable;
	const { isSaving } = post;
	const isOut = post.isPublished || (post.isScheduled && post.isBeingScheduled);
	const isEdited = isOut && !isSaving && post.isDirty;
	const wasEdited = usePrevious(isEdited);
	useEffect(() => {
		if (isEdited && wasEdited === false) onClose();
	}, [isEdited, wasEdited, onClose]);
	function cancel(): void {
		// If the request has been sent to the site since the button was rendered, publishing can't be
		// cancelled, and the panel stays open.
		if (takePressBack()) onClose();
	}
	return (
		<DialogArea
			{...props}
			className={CLASS}
			onClose={post.isSavingNonPostEntityChanges ? undefined : cancel}
		>
			<div className={`${CLASS}__header`}>
				{isOut && !isSaving ? (
					<Button icon={closeSmall} label={__('Close panel')} onClick={onClose} />
				) : (
					<>
						<div className={`${CLASS}__header-publish-button`}>
							{/* The publish button is the first control of the panel, so it gets the focus when
							   the panel opens. It never takes the focus later. */}
							<PostPublishButton
								forceIsDirty={forceIsDirty}
								onSubmit={post.canPublish && isViewable ? undefined : onClose}
							/>
						</div>
						<div className={`${CLASS}__header-cancel-button`}>
							<Button
								variant="secondary"
								size="compact"
								disabled={post.isSavingNonPostEntityChanges}
								// Once the request has been sent, the button is disabled: it would seem to
								// hold back a post that the site already has.
								aria-disabled={post.isPressSent}
								onClick={cancel}
							>
								{__('Cancel')}
							</Button>
						</div>
					</>
				)}
			</div>
			<div className={`${CLASS}__content`}>
				{isSaving && <Spinner />}
				{!isSaving && !isOut && (
					<PrePublishPanel>{PrePublishExtension && <PrePublishExtension />}</PrePublishPanel>
				)}
				{!isSaving && isOut && (
					<PublishSummaryPanel focusOnMount>
						{PostPublishExtension && <PostPublishExtension />}
					</PublishSummaryPanel>
				)}
			</div>
			<div className={`${CLASS}__footer`}>
				<CheckboxControl
					label={__('Always show pre-publish checks.')}
					checked={post.isAlwaysShown}
					onChange={(isOn) => (isOn ? enablePublishSidebar() : disablePublishSidebar())}
				/>
			</div>
		</DialogArea>
	);
}
