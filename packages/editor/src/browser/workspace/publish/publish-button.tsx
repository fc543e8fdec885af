import { Button } from '@veltrane/components/browser';
import { useViewportMatch } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { useEffect, useRef } from 'react';
import { unlock } from '../../../lock-unlock';
import { type PrivateSelect, store } from '../../store';
import type { DirtyEntity } from '../../store/save-entities';
import { useEditor, useEditorActions } from '../basics/use-editor';
import {
	getPublishLabel,
	getPublishStatus,
	isPublishDisabled,
	isStillMeant,
	readPublishing,
} from './rules';

/**
 * Called when the panel that saves several records closes. The argument is the list of records that are about
 * to be saved, or undefined if the user cancels.
 */
export type CloseSavePanel = (saved?: readonly DirtyEntity[]) => void;

export interface PostPublishButtonProps {
	/** Whether the button only opens the publish panel. */
	isToggle?: boolean;
	isOpen?: boolean;
	onToggle?: () => void;
	/** Called before the post is saved. */
	onSubmit?: () => void;
	forceIsDirty?: boolean;
	focusOnMount?: boolean;
	/**
	 * A state setter. While the state contains a function, the panel that saves several records is open. The
	 * panel calls that function when it closes.
	 */
	setEntitiesSavedStatesCallback?: (update: () => CloseSavePanel) => void;
}

export const PublishButtonLabel = () =>
	getPublishLabel(useEditor(readPublishing), useViewportMatch('medium', '<'));

/** A button that publishes, schedules, submits or saves the post, depending on the post's state. */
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
	const editor = unlock<PrivateSelect>(useRegistry().select(store));
	const form = { isToggle, forceIsDirty };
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
		if (!saved) return;
		const isSaved = saved.some(
			({ kind, name, key }) => kind === 'postType' && name === post.type && key === post.id,
		);
		// The panel saves its records right after this call. It doesn't save the post a second time if `act`
		// has begun to save it.
		if (isSaved || isStillMeant(post, readPublishing(editor), form)) act();
	};
	return (
		<Button
			ref={ref}
			variant="primary"
			size="compact"
			className={`${isToggle ? 'editor-post-publish-panel__toggle' : 'editor-post-publish-button'} editor-post-publish-button__button`}
			aria-disabled={isPublishDisabled(post, form)}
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
