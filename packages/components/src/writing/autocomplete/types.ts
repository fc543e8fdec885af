import type { Block } from '@veltrane/blocks';
import type { RichTextValue } from '@veltrane/rich-text';
import type { ReactNode } from 'react';

/** An option that a completer offers. */
export interface CompleterOption<Value = unknown> {
	/** Identifies the option within its list. */
	key: string;
	value: Value;
	label: ReactNode;
	/** Whether the option is left out of the list and can't be chosen. */
	isDisabled?: boolean;
}

/** A hook that returns the options for the text after the trigger, and whether more options are being loaded. */
export type UseOptions<Value = unknown> = (
	filterValue: string,
) => readonly [options: readonly CompleterOption<Value>[], isLoading?: boolean];

/**
 * What choosing an option does: "insert-at-caret" replaces the trigger and the text after it, and "replace"
 * replaces the edited block. If a completer returns only a value, that is inserted at the caret.
 */
export interface Completion {
	action: 'insert-at-caret' | 'replace';
	value: unknown;
}

interface CompleterBase<Value> {
	name: string;
	className?: string;
	/** The characters that open the completer. */
	triggerPrefix: string;
	/** Whether the completer may open between these two texts. */
	allowContext?: (before: string, after: string) => boolean;
	/** Returns what a chosen option does. Without this function, choosing an option only closes the list. */
	getOptionCompletion?: (value: Value, filterValue: string) => Completion | ReactNode;
}

export interface CompleterWithHook<Value = unknown> extends CompleterBase<Value> {
	useItems: UseOptions<Value>;
}

/** A completer that loads its options and then filters them by their keywords. */
export interface LoadingCompleter<Value = unknown> extends CompleterBase<Value> {
	useItems?: undefined;
	options: (filterValue: string) => Promise<readonly Value[]>;
	getOptionKeywords: (value: Value) => readonly string[];
	getOptionLabel: (value: Value) => ReactNode;
}

/** A kind of completion: the trigger that opens it, the options that it offers, and what choosing one does. */
// oxlint-disable-next-line typescript/no-explicit-any -- each completer knows its own values
export type Completer<Value = any> = CompleterWithHook<Value> | LoadingCompleter<Value>;

export interface AutocompleteOptions {
	/** The text with its selection. */
	record: RichTextValue;
	onChange: (value: RichTextValue) => void;
	/** Called with the blocks that replace the edited block. */
	onReplace?: (blocks: Block[]) => void;
	completers: readonly Completer[];
}

/** The properties of the component that shows a completer's options. */
export interface OptionListProps {
	filterValue: string;
	selectedIndex: number;
	/** The ids of the list and of its selected option, by which the text field refers to them. */
	listBoxId: string | undefined;
	activeId: string | null;
	/** Called with the current options, including disabled ones. */
	onChangeOptions: (options: readonly CompleterOption[], isLoading?: boolean) => void;
	onSelect: (option: CompleterOption) => void;
	value: RichTextValue;
	/** Called when the list has closed by itself. */
	reset: () => void;
}
