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

/** A dialog with what it is about, as that was when it opened: the action may take the post away meanwhile. */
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

/** The menu of what can be done to the edited post as it is now. */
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
	// A new function would make a new dialog of the one that is being typed in.
	const report = useEvent<Parameters<OnActionPerformed>, void>((id, items) =>
		onActionPerformed?.(id, items),
	);
	const actions = usePostActions(type, report).filter(
		// Of a post that was deleted, only edits are left.
		({ isEligible }) => item && item.id !== undefined && (isEligible?.(item) ?? true),
	);
	const { getEditedEntityRecord } = useRegistry().select(coreStore);
	const [dialog, setDialog] = useState<OpenDialog>();
	function choose(action: PostAction, shown: EntityRecord): void {
		// Views hear of a typed letter a little later.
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
										// Both would want the focus.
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
