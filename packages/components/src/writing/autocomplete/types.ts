import type { Block } from '@veltrane/blocks';
import type { RichTextValue } from '@veltrane/rich-text';
import type { ReactNode } from 'react';

/** One entry of the list that a completer offers. */
export interface CompleterOption<Value = unknown> {
	/** Identifies the option within its list. */
	key: string;
	value: Value;
	label: ReactNode;
	/** Isn't shown and can't be chosen. */
	isDisabled?: boolean;
}

/** A hook that gives the options for what was typed after the trigger, and whether more may come. */
export type UseOptions<Value = unknown> = (
	filterValue: string,
) => readonly [options: readonly CompleterOption<Value>[], isLoading?: boolean];

/** Anything else that a completer gives is content to insert at the caret. */
export interface Completion {
	action: 'insert-at-caret' | 'replace';
	value: unknown;
}

interface CompleterBase<Value> {
	name: string;
	className?: string;
	/** The characters that open it. */
	triggerPrefix: string;
	/** Whether it may open between these texts. */
	allowContext?: (before: string, after: string) => boolean;
	/** What the chosen option becomes; without it, choosing only closes the list. */
	getOptionCompletion?: (value: Value, filterValue: string) => Completion | ReactNode;
}

export interface CompleterWithHook<Value = unknown> extends CompleterBase<Value> {
	useItems: UseOptions<Value>;
}

/** A completer whose options are loaded, and then matched by their keywords. */
export interface LoadingCompleter<Value = unknown> extends CompleterBase<Value> {
	useItems?: undefined;
	options: (filterValue: string) => Promise<readonly Value[]>;
	getOptionKeywords: (value: Value) => readonly string[];
	getOptionLabel: (value: Value) => ReactNode;
}

/** One kind of completion: what opens it, what it offers and what a choice becomes. */
// oxlint-disable-next-line typescript/no-explicit-any -- each completer knows its own values
export type Completer<Value = any> = CompleterWithHook<Value> | LoadingCompleter<Value>;

export interface AutocompleteOptions {
	/** The text with its selection. */
	record: RichTextValue;
	onChange: (value: RichTextValue) => void;
	/** Called with what takes the place of the whole block. */
	onReplace?: (blocks: Block[]) => void;
	completers: readonly Completer[];
}

/** What the view of a completer's options gets. */
export interface OptionListProps {
	filterValue: string;
	selectedIndex: number;
	/** The ids by which the field names the list and its selected option. */
	listBoxId: string | undefined;
	activeId: string | null;
	/** Told of the options that there are, disabled ones included. */
	onChangeOptions: (options: readonly CompleterOption[], isLoading?: boolean) => void;
	onSelect: (option: CompleterOption) => void;
	value: RichTextValue;
	/** Called when the list has gone by itself. */
	reset: () => void;
}
