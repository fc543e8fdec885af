import { type PrivateSelect, store as blockEditorStore } from '@veltrane/block-editor/store';
import { __experimentalConfirmDialog as ConfirmDialog } from '@veltrane/components/browser';
import { useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type RefObject, useEffect, useState } from 'react';
import { unlock } from '../../../lock-unlock';
import { TEMPLATE_POST_TYPE } from '../../../store/constants';
import { useEditor } from '../basics/use-editor';

const FARTHEST = 500;

const isRootContainer = (target: EventTarget | null) =>
	(target as Element).classList.contains('is-root-container');

const distanceTo = (
	{ left, right, top, bottom }: DOMRect,
	{ clientX: x, clientY: y }: MouseEvent,
) => Math.hypot(Math.max(left - x, 0, x - right), Math.max(top - y, 0, y - bottom));

/**
 * Returns a ref for the content. A click beside the blocks then selects the nearest block that can be edited.
 */
export function useSelectNearestEditableBlock({ isEnabled = true } = {}) {
	const registry = useRegistry();
	return useRefEffect(
		(content: HTMLElement) => {
			const isBeside = ({ target }: MouseEvent) =>
				isEnabled && (target === content || isRootContainer(target));
			// Otherwise the browser would put the caret into some text, however far away that text is.
			const keepCaret = (event: MouseEvent) => isBeside(event) && event.preventDefault();
			function select(event: MouseEvent): void {
				if (!isBeside(event)) return;
				const blocks = registry.select(blockEditorStore);
				const candidates = unlock<PrivateSelect>(blocks)
					.getEnabledClientIdsTree()
					.flatMap(({ clientId }) => {
						const name = blocks.getBlockName(clientId);
						const children = name === 'core/post-content' ? blocks.getBlockOrder(clientId) : [];
						return name === 'core/template-part' ? [] : children.length > 0 ? children : [clientId];
					});
				const distances = candidates.map((clientId) => {
					const element = content.querySelector(`[data-block="${clientId}"]`);
					return element ? distanceTo(element.getBoundingClientRect(), event) : Infinity;
				});
				const least = Math.min(...distances);
				if (least < FARTHEST)
					registry.dispatch(blockEditorStore).selectBlock(candidates[distances.indexOf(least)]!);
			}
			content.addEventListener('click', select);
			content.addEventListener('mousedown', keepCaret);
			return () => {
				content.removeEventListener('click', select);
				content.removeEventListener('mousedown', keepCaret);
			};
		},
		[registry, isEnabled],
	);
}

/**
 * When the user double-clicks the locked template, asks whether to edit the template. Only for users who are
 * allowed to.
 */
export function EditTemplateBlocksNotification({
	contentRef,
}: {
	contentRef: RefObject<HTMLElement | null>;
}) {
	const { canEdit, templateId, navigate } = useEditor((editor, site) => ({
		canEdit: Boolean(site.canUser('create', 'templates')),
		templateId: editor.getCurrentTemplateId(),
		navigate: editor.getEditorSettings().onNavigateToEntityRecord,
	}));
	const [isOpen, setIsOpen] = useState(false);
	useEffect(() => {
		const content = contentRef.current;
		if (!canEdit || !content) return undefined;
		const ask = ({ target }: MouseEvent) => setIsOpen(isRootContainer(target));
		content.addEventListener('dblclick', ask);
		return () => content.removeEventListener('dblclick', ask);
	}, [contentRef, canEdit]);
	function confirm(): void {
		setIsOpen(false);
		navigate?.({ postId: templateId, postType: TEMPLATE_POST_TYPE });
	}
	return (
		<ConfirmDialog
			isOpen={canEdit && isOpen}
			confirmButtonText={__('Edit template')}
			onConfirm={confirm}
			onCancel={() => setIsOpen(false)}
		>
			{__(
				'You’ve tried to select a block that is part of a template, which may be used on other posts and pages. Would you like to edit the template?',
			)}
		</ConfirmDialog>
	);
}
