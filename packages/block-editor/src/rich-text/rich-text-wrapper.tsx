import { useEvent, useInstanceId } from '@veltrane/compose';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { type ReactNode, useRef, useState } from 'react';
import { BlockEditorAutocomplete } from './autocompleters/autocomplete';
import { useBlockEditContext } from '../edit-context';
import { store } from '../store';
import { EmbedHandlerPicker, type EmbedHandlerPickerHandle } from './embed-handler-picker';
import { followIntoNextText, handleEnter, startSelectedText } from './enter';
import { FormatToolbar } from './format-toolbar';
import { NativeRichText } from './native';
import type { DeleteEvent, EnterEvent, PasteEvent } from './native/types';
import { handlePaste, selectLastText } from './paste';
import type { RichTextProps } from './types';
import { readSelection, useTyping } from './typing';

const NO_FORMATS: readonly string[] = [];

/** Returns the formats that a text may have; undefined if all are allowed. @public */
export const getAllowedFormats = ({
	allowedFormats,
	disableFormats,
}: {
	allowedFormats?: readonly string[];
	disableFormats?: boolean;
}): readonly string[] | undefined => (disableFormats ? NO_FORMATS : allowedFormats);

/** An editable text of a block, connected to the store's selection, the blocks around it and the toolbar. */
export function RichTextWrapper(props: RichTextProps): ReactNode {
	const { isSelected: givenIsSelected, allowedFormats, __unstableDisableFormats } = props;
	const { clientId = '', isSelected: isBlockSelected } = useBlockEditContext();
	const instanceId = useInstanceId(RichTextWrapper);
	const identifier = props.identifier ?? String(instanceId);
	const place = { clientId, identifier, isSelected: givenIsSelected };
	const selection = useSelect(
		(select) => readSelection(select, place),
		[clientId, identifier, givenIsSelected],
	);
	const typing = useTyping(place);
	const registry = useRegistry();
	const dispatch = useDispatch(store);
	const embedPicker = useRef<EmbedHandlerPickerHandle>(null);
	const formats = getAllowedFormats({ allowedFormats, disableFormats: __unstableDisableFormats });

	const onSelectionChange = useEvent((start: number, end: number) => {
		// After its block was replaced, a text may still report its caret, which is ignored.
		if (!clientId || registry.select(store).getBlockName(clientId)) {
			dispatch.selectionChange(clientId, identifier, start, end);
		}
	});
	const onEnter = useEvent((event: EnterEvent) =>
		registry.batch(() => {
			// Enter deletes the selected words, so the selection is collapsed first. Otherwise, if the block
			// keeps only the text after these words, other words would be selected in it.
			const { start = 0 } = event.value;
			onSelectionChange(start, start);
			handleEnter(event, props, dispatch.__unstableMarkAutomaticChange);
			followIntoNextText(registry, place);
		}),
	);
	const onDelete = useEvent(({ value, isReverse }: DeleteEvent) =>
		registry.batch(() => {
			if (props.onMerge) {
				props.onMerge(!isReverse);
			} else if (props.onRemove && isReverse && value.text.length === 0) {
				props.onRemove(false);
			}
			const { getBlockName, getBlockOrder, getSelectedBlockClientId } = registry.select(store);
			const [first] = clientId ? getBlockOrder() : [];
			// If the first block of the post was removed, no other is selected, which would close the keyboard.
			if (first && !getBlockName(getSelectedBlockClientId() ?? '')) {
				dispatch.selectBlock(first);
				startSelectedText(registry, identifier);
			}
		}),
	);
	const onPaste = useEvent((event: PasteEvent) =>
		registry.batch(() => {
			const { canInsertBlockType, getBlockName, getBlockRootClientId, getSelectedBlockClientId } =
				registry.select(store);
			// If no second block of this type can be inserted here, the text can't be split to put pasted
			// blocks in between.
			const canSplit = canInsertBlockType(
				getBlockName(clientId) ?? '',
				getBlockRootClientId(clientId),
			);
			handlePaste(event, canSplit ? props : { ...props, onSplit: undefined }, embedPicker.current);
			if (getSelectedBlockClientId() !== clientId) {
				selectLastText(registry);
			}
		}),
	);
	const onStray = useEvent(() => {
		const { getBlockName, getSelectedBlockClientId } = registry.select(store);
		const selected = getSelectedBlockClientId();
		if (getBlockName(clientId)) return;
		if (selected) dispatch.insertAfterBlock(selected);
		else dispatch.insertDefaultBlock();
	});
	const isCaretWantedAtEnd = () =>
		registry.select(store).getSelectedBlocksInitialCaretPosition() === -1;
	const isCaretInBlock = () =>
		registry.select(store).getSelectionStart().attributeKey !== undefined;
	const getParents = () => registry.select(store).getBlockParents(clientId);
	const [parents] = useState(getParents);
	const clearSelection = useEvent(() => {
		const isSelected = registry.select(store).getSelectedBlockClientId() === clientId;
		// A block that was moved into another container is mounted there again, and keeps the selection.
		if (!isSelected || !isShallowEqual(parents, getParents())) return;
		// If somebody else has deleted the text, such as a cell with its row, the caret has left it before, and
		// the next letters go behind the block.
		if (!isCaretInBlock()) return;
		// If the block's open settings have removed the text, the block stays selected, so that its settings
		// stay open. Without a sheet for the settings, they are open beside the post.
		if (registry.select('core/edit-post')?.isEditorSidebarOpened() ?? true) {
			dispatch.selectionChange(clientId);
		} else {
			dispatch.clearSelectedBlock();
		}
	});

	return (
		<NativeRichText
			{...props}
			clientId={clientId}
			identifier={identifier}
			selectionStart={selection.selectionStart}
			selectionEnd={selection.selectionEnd}
			onSelectionChange={onSelectionChange}
			typing={typing}
			__unstableIsSelected={selection.isSelected}
			blockIsSelected={givenIsSelected ?? isBlockSelected}
			allowedFormats={formats}
			isCaretWantedAtEnd={isCaretWantedAtEnd}
			isCaretInBlock={isCaretInBlock}
			onEnter={onEnter}
			onDelete={onDelete}
			onPaste={onPaste}
			onStray={onStray}
			__unstableOnCreateUndoLevel={dispatch.__unstableMarkLastChangeAsPersistent}
			clearCurrentSelectionOnUnmount={clearSelection}
		>
			{({ value, onChange, onFocus, editableTagName: Editable }) => (
				<>
					{props.children?.({ value, onChange, onFocus })}
					{selection.isSelected && formats?.length !== 0 && <FormatToolbar />}
					{selection.isSelected && (
						<BlockEditorAutocomplete
							onReplace={props.onReplace}
							completers={props.autocompleters}
							record={value}
							onChange={onChange}
							isSelected
						>
							{({ onKeyDown, reactsTo }) => <Editable onKeyDown={onKeyDown} reactsTo={reactsTo} />}
						</BlockEditorAutocomplete>
					)}
					{selection.isSelected && props.__unstableEmbedURLOnPaste && (
						<EmbedHandlerPicker ref={embedPicker} />
					)}
				</>
			)}
		</NativeRichText>
	);
}
