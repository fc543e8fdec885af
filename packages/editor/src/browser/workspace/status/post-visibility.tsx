import {
	TextControl,
	VisuallyHidden,
	__experimentalConfirmDialog as ConfirmDialog,
	enterField,
} from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import { __, perLocale } from '@veltrane/i18n';
import { useState } from 'react';
import { PopoverHeader } from '../basics/popover-header';
import { useAttribute, useEditor, useEditorActions } from '../basics/use-editor';
import { getShownStatus } from '../publish/rules';

export const visibilityOptions = perLocale(() => ({
	public: { label: __('Public'), info: __('Visible to everyone.') },
	private: { label: __('Private'), info: __('Only visible to site admins and editors.') },
	password: {
		label: __('Password protected'),
		info: __('Only those with the password can view this post.'),
	},
}));

const useVisibility = () => useEditor((editor) => editor.getEditedPostVisibility());

export const usePostVisibilityLabel = (): string | undefined =>
	visibilityOptions()[useVisibility()]?.label;

export const PostVisibilityLabel = () => usePostVisibilityLabel();

/**
 * A control for who can see the post. A private post is published at once, so the user has to confirm that
 * choice.
 */
export function PostVisibilityChooser({ onClose }: { onClose?: () => void }) {
	const { editPost, savePost } = useEditorActions();
	const instance = useInstanceId(PostVisibilityChooser);
	const [visibility, status, password] = [
		useVisibility(),
		getShownStatus(useAttribute('status')),
		useAttribute('password'),
	];
	// Remembers the password for a user who returns to "Password protected": the arrow keys choose "Public"
	// on their way, which removes the password from the post.
	const [lastPassword, setLastPassword] = useState(password);
	const [isAsking, setIsAsking] = useState(false);
	function choose(key: string): void {
		if (key === 'private') return setIsAsking(true);
		editPost({
			status: visibility === 'private' ? 'draft' : status,
			password: key === 'password' ? password || lastPassword || true : '',
		});
	}
	function publishPrivately(): void {
		editPost({ status: 'private' });
		setIsAsking(false);
		void savePost();
	}
	return (
		<>
			<PopoverHeader
				title={__('Visibility')}
				help={__('Control how this post is viewed.')}
				onClose={onClose}
			/>
			<fieldset className="editor-post-visibility__fieldset">
				<VisuallyHidden as="legend">{__('Visibility')}</VisuallyHidden>
				{Object.entries(visibilityOptions()).map(([key, { label, info }]) => {
					const id = `editor-post-${key}-${instance}`;
					return (
						<div key={key} className="editor-post-visibility__choice">
							<input
								type="radio"
								name={`editor-post-visibility__setting-${instance}`}
								value={key}
								id={id}
								aria-describedby={`${id}-description`}
								className="editor-post-visibility__radio"
								checked={key === visibility}
								onChange={() => choose(key)}
							/>
							<label htmlFor={id} className="editor-post-visibility__label">
								{label}
							</label>
							<p id={`${id}-description`} className="editor-post-visibility__info">
								{info}
							</p>
						</div>
					);
				})}
				{visibility === 'password' && (
					<div className="editor-post-visibility__password">
						<TextControl
							id={`editor-post-visibility__password-input-${instance}`}
							ref={password === true ? enterField : undefined}
							className="editor-post-visibility__password-input"
							type="password"
							autoComplete="new-password"
							label={__('Create password')}
							hideLabelFromVision
							placeholder={__('Use a secure password')}
							value={password === true ? '' : password}
							onChange={(typed) => {
								setLastPassword(typed);
								editPost({ password: typed || true });
							}}
						/>
					</div>
				)}
			</fieldset>
			<ConfirmDialog
				isOpen={isAsking}
				confirmButtonText={__('Publish')}
				onConfirm={publishPrivately}
				onCancel={() => setIsAsking(false)}
			>
				{__('Would you like to privately publish this post now?')}
			</ConfirmDialog>
		</>
	);
}
