import {
	type ButtonProps,
	DropdownMenu,
	MenuGroup,
	MenuItem,
	Modal,
} from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { useEditor } from '../basics/use-editor';
import type { Items } from './items';
import { type OnActionPerformed, type PostAction, usePostActions } from './use-post-actions';

const getLabel = ({ label }: PostAction, items: Items): string =>
	typeof label === 'string' ? label : label(items);

/**
 * An open dialog, with the items as they were when it opened: the action may remove the post in the meantime.
 */
interface OpenDialog {
	action: Extract<PostAction, { RenderModal: unknown }>;
	items: Items;
}

function ActionDialog({ action, items, onClose }: OpenDialog & { onClose: () => void }) {
	const title = action.modalHeader ?? getLabel(action, items);
	return (
		<Modal
			title={action.hideModalHeader ? undefined : title}
			contentLabel={title}
			overlayClassName={`editor-action-modal editor-action-modal__${action.id}`}
			onRequestClose={onClose}
		>
			<action.RenderModal items={items} closeModal={onClose} />
		</Modal>
	);
}

/** A menu of the actions that apply to the current state of the edited post. */
export function PostActions({
	onActionPerformed,
	buttonProps,
}: {
	onActionPerformed?: OnActionPerformed;
	buttonProps?: ButtonProps;
}) {
	const type = useEditor((editor) => editor.getCurrentPostType()!);
	const item = useEditor((editor, site) =>
		site.getEditedEntityRecord('postType', type, editor.getCurrentPostId()!),
	);
	// This function must stay the same. A new one would create new actions, and so replace the dialog in
	// which the user is typing.
	const report = useEvent<Parameters<OnActionPerformed>, void>((id, items) =>
		onActionPerformed?.(id, items),
	);
	const actions = usePostActions(type, report).filter(
		// After a post has been deleted, only its unsaved edits are left. They have no id, and no action
		// applies to them.
		({ isEligible }) => item && item.id !== undefined && (isEligible?.(item) ?? true),
	);
	const { getEditedEntityRecord } = useRegistry().select(coreStore);
	const [dialog, setDialog] = useState<OpenDialog>();
	function choose(action: PostAction, shown: EntityRecord): void {
		// Reads the record from the store: after a typed letter, components get the new text with a delay.
		const items: Items = [getEditedEntityRecord('postType', type, shown.id) || shown];
		if ('callback' in action) action.callback(items);
		else setDialog({ action, items });
	}
	return (
		<>
			<DropdownMenu
				label={__('Actions')}
				popoverProps={{ placement: 'bottom-end' }}
				toggleProps={{
					size: 'small',
					className: 'editor-all-actions-button',
					'aria-disabled': actions.length === 0,
					...buttonProps,
				}}
			>
				{({ onClose }) => (
					<MenuGroup>
						{item &&
							actions.map((action) => (
								<MenuItem
									key={action.id}
									onClick={() => {
										// The menu closes first, because otherwise both the menu and the
										// dialog would take the focus.
										onClose();
										choose(action, item);
									}}
								>
									{getLabel(action, [item])}
								</MenuItem>
							))}
					</MenuGroup>
				)}
			</DropdownMenu>
			{dialog && <ActionDialog {...dialog} onClose={() => setDialog(undefined)} />}
		</>
	);
}
