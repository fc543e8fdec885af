import { speak } from '@veltrane/a11y';
import type { Block } from '@veltrane/blocks';
import { useEvent, useInstanceId } from '@veltrane/compose';
import { _n, sprintf } from '@veltrane/i18n';
import { isAppleOS } from '@veltrane/keycodes';
import { renderToHTML } from '@veltrane/markup';
import { type RichTextValue, create, insert, isCollapsed } from '@veltrane/rich-text';
import { useEffect, useRef, useState } from 'react';
import type { ComponentType, ReactNode } from 'react';

import { findCompletion } from './find-completion';
import { withIgnoreIMEEvents } from './ime-events';
import type { KeyEvent } from './ime-events';
import { getLabelText } from '../../basics/label-text';
import type {
	AutocompleteOptions,
	Completer,
	CompleterOption,
	Completion,
	OptionListProps,
} from './types';

/**
 * Returns what a screen reader says about the options: how many there are, and the first one, which Enter
 * chooses.
 */
function describe(options: readonly CompleterOption[]): string {
	const offered = options.filter(({ isDisabled }) => !isDisabled);
	const count = sprintf(
		_n('%d result found.', '%d results found.', offered.length),
		offered.length,
	);
	return offered[0] ? `${count} ${getLabelText(offered[0].label)}` : '';
}

interface State {
	completer?: Completer;
	/**
	 * The component that shows the completer's options. Each time the completer opens, a new component is
	 * created.
	 */
	OptionList?: ComponentType<OptionListProps>;
	filterValue: string;
	options: readonly CompleterOption[];
	isLoading?: boolean;
	selectedIndex: number;
}

const CLOSED: State = { filterValue: '', options: [], selectedIndex: 0 };

const isCompletion = (result: unknown): result is Completion =>
	typeof result === 'object' &&
	result !== null &&
	(result as Completion).action !== undefined &&
	(result as Completion).value !== undefined;

/**
 * Returns the text before the caret, in which a completer searches for its trigger. The text is empty while a
 * range is selected. A picture or a jump target counts as a character, because a completion that replaces the
 * typed text must not replace them.
 */
const getTextBefore = (value: RichTextValue): string =>
	isCollapsed(value) ? value.text.slice(0, value.end ?? 0) : '';

export interface AutocompleteResult {
	/** The id of the list of options for screen readers, while there are any options. */
	listBoxId: string | undefined;
	activeId: string | null;
	onKeyDown: (event: KeyEvent) => void;
	/** Whether a text and its caret open, change or close a completion. The field has to render in that case. */
	reactsTo: (html: string, getValue: () => RichTextValue) => boolean;
	popover: ReactNode;
}

/**
 * Searches the text before the caret for the triggers of completers, and offers the options. With
 * `namesOption`, the text field refers to the selected option by `activeId`, so that screen readers know what
 * Enter chooses.
 */
export function useAutocomplete(
	{ record, onChange, onReplace, completers }: AutocompleteOptions,
	createOptionList: (completer: Completer) => ComponentType<OptionListProps>,
	namesOption = false,
): AutocompleteResult {
	const instanceId = useInstanceId(useAutocomplete);
	const [state, setState] = useState(CLOSED);
	const { completer, OptionList, filterValue, options, selectedIndex } = state;
	const isBackspacing = useRef(false);
	const reset = useEvent(() => setState(CLOSED));

	const { text, end = 0 } = record;
	const before = getTextBefore(record);

	const find = (value: RichTextValue) =>
		findCompletion({
			before: getTextBefore(value),
			after: value.text.slice(value.end ?? 0),
			completers,
			hasOptions: options.length > 0 || state.isLoading === true,
			isBackspacing: isBackspacing.current,
		});
	const reactsTo = useEvent(
		(html: string, getValue: () => RichTextValue) =>
			state !== CLOSED ||
			// This function runs at every key stroke, so the text is only parsed if it contains a trigger.
			(completers.some(({ triggerPrefix }) => html.includes(triggerPrefix)) &&
				Boolean(find(getValue()))),
	);
	const follow = useEvent(() => {
		const found = find(record);
		if (found === null) {
			// Even if the state stays the same, setting it at every key stroke can make React visit all
			// components above.
			if (state !== CLOSED) reset();
		} else if (found) {
			const isOpen = found.completer === completer;
			setState({
				...state,
				...found,
				OptionList: isOpen ? OptionList : createOptionList(found.completer),
			});
		}
	});
	useEffect(follow, [before, follow]);

	const onChangeOptions = useEvent((next: readonly CompleterOption[], isLoading?: boolean) => {
		const description = describe(next);
		if (description && description !== describe(options)) speak(description);
		setState((latest) => ({
			...latest,
			options: next,
			isLoading,
			selectedIndex: next.length === latest.options.length ? latest.selectedIndex : 0,
		}));
	});

	function insertAtCaret(content: ReactNode) {
		const start = text.slice(0, end).lastIndexOf(completer!.triggerPrefix);
		onChange(insert(record, create({ html: renderToHTML(content) }), start, end));
	}

	const onSelect = useEvent((option: CompleterOption) => {
		if (option.isDisabled) {
			return;
		}
		if (completer?.getOptionCompletion) {
			const result = completer.getOptionCompletion(option.value, filterValue);
			const { action, value } = isCompletion(result)
				? result
				: { action: 'insert-at-caret', value: result };
			if (action === 'replace') {
				// The edited block is replaced, and this component is unmounted with it.
				onReplace?.([value as Block | Block[]].flat());
				return;
			}
			if (action === 'insert-at-caret') {
				insertAtCaret(value as ReactNode);
			}
		}
		reset();
	});

	const moveSelection = (step: number) => {
		const index = (selectedIndex + step + options.length) % options.length;
		setState({ ...state, selectedIndex: index });
		// Apple's screen reader ignores the option to which the text field refers, so the option is announced
		// here.
		if (!namesOption || isAppleOS()) {
			speak(getLabelText(options[index]!.label), 'assertive');
		}
	};

	const onKeyDown = useEvent(
		withIgnoreIMEEvents((event: KeyEvent) => {
			isBackspacing.current = event.key === 'Backspace';
			if (!completer || options.length === 0 || event.defaultPrevented) {
				return;
			}
			switch (event.key) {
				case 'ArrowUp':
					moveSelection(-1);
					break;
				case 'ArrowDown':
					moveSelection(1);
					break;
				case 'Escape':
					setState({ ...state, completer: undefined, OptionList: undefined });
					break;
				case 'Enter':
					onSelect(options[selectedIndex]!);
					break;
				case 'ArrowLeft':
				case 'ArrowRight':
					reset();
					return;
				default:
					return;
			}
			event.preventDefault();
		}),
	);

	const isOffering = completer !== undefined && options.length > 0;
	const ids = {
		listBoxId: isOffering ? `components-autocomplete-listbox-${instanceId}` : undefined,
		activeId: isOffering
			? `components-autocomplete-item-${instanceId}-${options[selectedIndex]?.key ?? ''}`
			: null,
	};
	return {
		...ids,
		onKeyDown,
		reactsTo,
		popover: OptionList && record.start !== undefined && (
			<OptionList
				{...ids}
				filterValue={filterValue}
				selectedIndex={selectedIndex}
				onChangeOptions={onChangeOptions}
				onSelect={onSelect}
				value={record}
				reset={reset}
			/>
		),
	};
}
