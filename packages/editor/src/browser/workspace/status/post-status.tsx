import {
	Button,
	CheckboxControl,
	Dropdown,
	RadioControl,
	TextControl,
	__experimentalVStack as VStack,
	enterField,
} from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import { __, sprintf } from '@veltrane/i18n';
import { useState } from 'react';
import { GLOBAL_POST_TYPES } from '../../../store/constants';
import { BESIDE_SIDEBAR, PopoverHeader } from '../basics/popover-header';
import { useAttribute, useEditor, useEditorActions, useRight } from '../basics/use-editor';
import { PostPanelRow } from '../panels/rows';
import { getShownStatus } from '../publish/rules';
import { type Standing, chooseStatus } from './choose-status';
import { PrivatePostSchedule } from './post-schedule';

const getStatuses = () => [
	{ value: 'draft', label: __('Draft'), description: __('Not ready to publish.') },
	{
		value: 'pending',
		label: __('Pending'),
		description: __('Waiting for review before publishing.'),
	},
	{
		value: 'private',
		label: __('Private'),
		description: __('Only visible to site admins and editors.'),
	},
	{
		value: 'future',
		label: __('Scheduled'),
		description: __('Publish automatically on a chosen date.'),
	},
	{ value: 'publish', label: __('Published'), description: __('Visible to everyone.') },
];

const getTitle = () => __('Status & visibility');

/** The content of the status row's popover, mounted only while the popover is open. */
function StatusForm({ onClose }: { onClose: () => void }) {
	const { editPost } = useEditorActions();
	const [status, date, password] = [
		// A new post gets the status that is shown, "draft", because the site deletes posts that stay
		// "auto-draft".
		getShownStatus(useAttribute('status')),
		useAttribute('date'),
		useAttribute('password'),
	];
	const post: Standing = { status, date };
	const [last, setLast] = useState({ before: post, after: post });
	const hasPassword = useEditor((editor) => editor.getEditedPostVisibility()) === 'password';
	const passwordId = useInstanceId(StatusForm, 'editor-change-status__password-input');
	function choose(chosen: string): void {
		const choice = chooseStatus(last, post, chosen);
		setLast(choice);
		editPost(choice.after);
	}
	return (
		<VStack as="form" spacing={4} onSubmit={(event) => event.preventDefault()}>
			<PopoverHeader title={getTitle()} onClose={onClose} />
			<RadioControl
				label={__('Status')}
				hideLabelFromVision
				options={getStatuses()}
				selected={status}
				onChange={choose}
			/>
			{status === 'future' && <PrivatePostSchedule isCompact />}
			{status !== 'private' && (
				<VStack role="group" spacing={3}>
					<CheckboxControl
						label={__('Password protected')}
						help={__('Only visible to those who know the password')}
						checked={hasPassword}
						onChange={(isOn) => editPost({ ...post, password: isOn || '' })}
					/>
					{hasPassword && (
						<TextControl
							id={String(passwordId)}
							ref={password === true ? enterField : undefined}
							type="password"
							autoComplete="new-password"
							label={__('Password')}
							placeholder={__('Use a secure password')}
							value={password === true ? '' : password}
							onChange={(typed) => editPost({ ...post, password: typed || true })}
						/>
					)}
				</VStack>
			)}
		</VStack>
	);
}

/** A row that shows the post's status. Users who may publish can change it there. */
export function PostStatus() {
	const selected = getShownStatus(useAttribute('status'));
	const isGlobal = useEditor((editor) => GLOBAL_POST_TYPES.includes(editor.getCurrentPostType()!));
	const canChange = useRight('publish');
	const [anchor, setAnchor] = useState<HTMLElement | null>(null);
	if (isGlobal) return null;

	const label =
		getStatuses().find(({ value }) => value === selected)?.label ??
		(selected === 'trash' ? __('Trash') : selected);
	return (
		<PostPanelRow label={__('Status')} ref={setAnchor}>
			{canChange ? (
				<Dropdown
					className="editor-post-status"
					contentClassName="editor-change-status__content"
					popoverProps={{ ...BESIDE_SIDEBAR, anchor, 'aria-label': getTitle() }}
					renderToggle={({ isOpen, onToggle }) => (
						<Button
							variant="tertiary"
							size="compact"
							aria-expanded={isOpen}
							aria-label={
								/* translators: %s: the post's status. */ sprintf(
									__('Change post status: %s'),
									label,
								)
							}
							onClick={onToggle}
						>
							{label}
						</Button>
					)}
					renderContent={({ onClose }) => <StatusForm onClose={onClose} />}
				/>
			) : (
				<div className="editor-post-status is-read-only">{label}</div>
			)}
		</PostPanelRow>
	);
}
