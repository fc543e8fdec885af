import {
	type ButtonProps,
	DropdownMenu,
	MenuGroup,
	MenuItem,
	Modal,
} from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { useEditor } from '../basics/use-editor';
import type { Items } from './items';
import { type OnActionPerformed, type PostAction, usePostActions } from './use-post-actions';

function ActionItem({
	action,
	items,
	closeMenu,
}: {
	action: PostAction;
	items: Items;
	closeMenu: () => void;
}) {
	// The post as it was when the dialog opened: the action may take it away while the dialog still shows.
	const [subject, setSubject] = useState<Items>();
	const registry = useRegistry();
	const label = typeof action.label === 'string' ? action.label : action.label(items);
	function choose(): void {
		// Views hear of a typed letter a little later.
		const [{ type, id }] = items;
		const { getEditedEntityRecord } = registry.select(coreStore);
		const current: Items = [getEditedEntityRecord('postType', type, id) || items[0]];
		if (!('callback' in action)) return setSubject(current);
		closeMenu();
		action.callback(current);
	}
	return (
		<>
			<MenuItem onClick={choose}>{label}</MenuItem>
			{subject && 'RenderModal' in action && (
				<Modal
					title={action.hideModalHeader ? undefined : (action.modalHeader ?? label)}
					contentLabel={action.modalHeader ?? label}
					overlayClassName={`editor-action-modal editor-action-modal__${action.id}`}
					onRequestClose={() => setSubject(undefined)}
				>
					<action.RenderModal items={subject} closeModal={closeMenu} />
				</Modal>
			)}
		</>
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
	return (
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
							<ActionItem key={action.id} action={action} items={[item]} closeMenu={onClose} />
						))}
				</MenuGroup>
			)}
		</DropdownMenu>
	);
}
