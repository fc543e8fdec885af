import { parse } from '@veltrane/blocks';
import {
	TextControl,
	__experimentalText as Text,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { __, _n, _x, sprintf } from '@veltrane/i18n';
import { PATTERN_TYPES } from '@veltrane/patterns';
import { CreatePatternModalContents, useDuplicatePatternProps } from '@veltrane/patterns/browser';
import { useState } from 'react';
import { FormButtons } from '../basics/form-buttons';
import { useWork } from '../basics/use-work';
import { CreateTemplatePartModalContents } from './create-template-part';
import { type Items, getItemText, getItemTitle, getTitleToEdit } from './items';
import { duplicate, remove, rename, reset, tellSuccess, trash } from './operations';

/** The properties of the component inside an action's dialog. */
export interface DialogProps {
	items: Items;
	closeModal: () => void;
	onActionStart?: (items: Items) => void;
	onActionPerformed?: (items: Items) => void;
}

export const duplicateLabel = (): string => _x('Duplicate', 'action label');

/* translators: %s: the title of what is copied. */
const nameCopy = (items: Items) => sprintf(__('%s (Copy)'), getTitleToEdit(items[0]));

interface ConfirmationProps extends DialogProps {
	question: string;
	label: string;
	work: (registry: Registry, items: Items) => Promise<unknown>;
}

function Confirmation({
	question,
	label,
	work,
	items,
	closeModal,
	onActionStart,
	onActionPerformed,
}: ConfirmationProps) {
	const registry = useRegistry();
	const [isBusy, confirm] = useWork(async () => {
		onActionStart?.(items);
		await work(registry, items);
		onActionPerformed?.(items);
		closeModal();
	});
	return (
		<VStack spacing={5}>
			<Text>{question}</Text>
			<FormButtons label={label} isBusy={isBusy} onCancel={closeModal} onConfirm={confirm} />
		</VStack>
	);
}

const ask = (items: Items, one: string, several: string) =>
	items.length === 1 ? sprintf(one, getItemTitle(items[0])) : sprintf(several, items.length);

export const DeleteDialog = (props: DialogProps) => (
	<Confirmation
		{...props}
		work={remove}
		label={__('Delete')}
		question={ask(
			props.items,
			__('Delete "%s"?'),
			_n('Delete %d item?', 'Delete %d items?', props.items.length),
		)}
	/>
);

export const TrashDialog = (props: DialogProps) => (
	<Confirmation
		{...props}
		work={trash}
		label={__('Trash')}
		question={ask(
			props.items,
			__('Are you sure you want to move to trash "%s"?'),
			_n(
				'Are you sure you want to move to trash %d item?',
				'Are you sure you want to move to trash %d items?',
				props.items.length,
			),
		)}
	/>
);

export const ResetDialog = (props: DialogProps) => (
	<Confirmation
		{...props}
		work={reset}
		label={__('Reset')}
		question={__('Reset to default and clear all customizations?')}
	/>
);

export function RenameDialog({ items, closeModal, onActionPerformed }: DialogProps) {
	const registry = useRegistry();
	const [title, setTitle] = useState(getTitleToEdit(items[0]));
	const [, submit] = useWork(async () => {
		closeModal();
		if (await rename(registry, items[0], title)) onActionPerformed?.(items);
	});
	return (
		<VStack as="form" spacing={5} onSubmit={submit}>
			<TextControl autoFocus required label={__('Name')} value={title} onChange={setTitle} />
			<FormButtons label={__('Save')} onCancel={closeModal} />
		</VStack>
	);
}

export function DuplicatePostDialog({ items, closeModal, onActionPerformed }: DialogProps) {
	const registry = useRegistry();
	const [title, setTitle] = useState(nameCopy(items));
	const [isBusy, submit] = useWork(async () => {
		const copy = await duplicate(registry, items[0], title);
		if (copy) onActionPerformed?.([copy]);
		closeModal();
	});
	return (
		<VStack as="form" spacing={5} onSubmit={submit}>
			<TextControl
				autoFocus
				label={__('Title')}
				placeholder={__('No title')}
				value={title}
				onChange={setTitle}
			/>
			<FormButtons label={duplicateLabel()} isBusy={isBusy} onCancel={closeModal} />
		</VStack>
	);
}

export function DuplicatePatternDialog({ items: [item], closeModal }: DialogProps) {
	const source = item.type === PATTERN_TYPES.theme ? item : (item.patternPost ?? item);
	const props = useDuplicatePatternProps({
		pattern: { ...source, content: getItemText(source, 'content') },
		onSuccess: closeModal,
	});
	return (
		<CreatePatternModalContents onClose={closeModal} confirmLabel={duplicateLabel()} {...props} />
	);
}

export function DuplicateTemplatePartDialog({ items, closeModal }: DialogProps) {
	const registry = useRegistry();
	const [item] = items;
	// A template part has `blocks` only after it has been edited.
	const [blocks] = useState(() => item.blocks ?? parse(getItemText(item, 'content')));
	function finish(): void {
		tellSuccess(
			registry,
			sprintf(__('"%s" duplicated.'), getItemTitle(item)),
			'edit-site-patterns-success',
		);
		closeModal();
	}
	return (
		<CreateTemplatePartModalContents
			blocks={blocks}
			defaultArea={item.templatePart?.area ?? item.area}
			defaultTitle={nameCopy(items)}
			confirmLabel={duplicateLabel()}
			closeModal={closeModal}
			onCreate={finish}
			onError={closeModal}
		/>
	);
}
