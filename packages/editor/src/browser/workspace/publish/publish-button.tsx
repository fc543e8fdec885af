import { Button } from '@veltrane/components/browser';
import { useViewportMatch } from '@veltrane/compose';
import { useEffect, useRef } from 'react';
import type { DirtyEntity } from '../../store/save-entities';
import { useEditor, useEditorActions } from '../basics/use-editor';
import { getPublishLabel, getPublishStatus, isPublishDisabled, readPublishing } from './rules';

/** Closes the panel that saves several records; it gets those that are about to be saved. */
export type CloseSavePanel = (saved?: readonly DirtyEntity[]) => void;

export interface PostPublishButtonProps {
	/** It only opens the publish panel. */
	isToggle?: boolean;
	isOpen?: boolean;
	onToggle?: () => void;
	/** Called before the post is saved. */
	onSubmit?: () => void;
	forceIsDirty?: boolean;
	focusOnMount?: boolean;
	/** The setter of a state that shows that panel while it holds a function, and calls it when the panel closes. */
	setEntitiesSavedStatesCallback?: (update: () => CloseSavePanel) => void;
}

export const PublishButtonLabel = () =>
	getPublishLabel(useEditor(readPublishing), useViewportMatch('medium', '<'));

/** Publishes, schedules, submits or saves the post, whichever is next for it. */
export function PostPublishButton({
	isToggle,
	isOpen,
	onToggle,
	onSubmit,
	forceIsDirty,
	focusOnMount,
	setEntitiesSavedStatesCallback,
}: PostPublishButtonProps) {
	const { savePost } = useEditorActions();
	const post = useEditor(readPublishing);
	const { type, id } = useEditor((editor) => ({
		type: editor.getCurrentPostType(),
		id: editor.getCurrentPostId(),
	}));
	const ref = useRef<HTMLButtonElement>(null);
	useEffect(() => {
		if (!focusOnMount) return undefined;
		const timer = setTimeout(() => ref.current?.focus());
		return () => clearTimeout(timer);
	}, [focusOnMount]);

	function act(): void {
		if (isToggle) return onToggle?.();
		onSubmit?.();
		void savePost({ status: getPublishStatus(post) });
	}
	const goOnIfSaved: CloseSavePanel = (saved) => {
		// At once: what this saves, the panel doesn't.
		if (saved?.some(({ kind, name, key }) => kind === 'postType' && name === type && key === id))
			act();
	};
	return (
		<Button
			ref={ref}
			variant="primary"
			size="compact"
			className={`${isToggle ? 'editor-post-publish-panel__toggle' : 'editor-post-publish-button'} editor-post-publish-button__button`}
			aria-disabled={isPublishDisabled(post, { isToggle, forceIsDirty })}
			aria-expanded={isToggle ? Boolean(isOpen) : undefined}
			isBusy={post.isSaving && (!isToggle || post.isPublished)}
			onClick={
				post.hasNonPostEntityChanges && setEntitiesSavedStatesCallback
					? () => setEntitiesSavedStatesCallback(() => goOnIfSaved)
					: act
			}
		>
			<PublishButtonLabel />
		</Button>
	);
}
