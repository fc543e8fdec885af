import { speak } from '@veltrane/a11y';
import { __ } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { type KeyboardEvent, useRef, useState } from 'react';
import { normalizeTextString } from '../../basics/strings';
import { withIgnoreIMEEvents } from '../../writing/autocomplete/ime-events';
import { Button } from '../basics/button';
import { BaseControl, type FieldProps, useField } from './base-control';

export interface FormTokenFieldProps extends FieldProps {
	label: string;
	value: readonly string[];
	onChange: (tokens: string[]) => void;
	suggestions?: readonly string[];
	maxSuggestions?: number;
	onInputChange?: (text: string) => void;
	messages?: { added: string; removed: string; remove: string };
}

/**
 * Returns the suggestions that contain the text and aren't used yet. Those that begin with the text come
 * first.
 */
function match(suggestions: readonly string[], text: string, taken: readonly string[]): string[] {
	const wanted = normalizeTextString(text.trim());
	const place = (name: string) => normalizeTextString(name).indexOf(wanted);
	const found = wanted
		? suggestions.filter((name) => place(name) >= 0 && !taken.includes(name))
		: [];
	return found.sort((one, other) => Math.sign(place(one)) - Math.sign(place(other)));
}

/**
 * A field for several words, such as tags. A comma, Enter or leaving the field turns the typed text into a
 * token.
 */
export function FormTokenField({
	value,
	onChange,
	suggestions = [],
	maxSuggestions = 100,
	onInputChange,
	messages = { added: __('Item added.'), removed: __('Item removed.'), remove: __('Remove item') },
	...props
}: FormTokenFieldProps) {
	const [field, control] = useField({
		help: __('Separate with commas or the Enter key.'),
		...props,
	});
	const input = useRef<HTMLInputElement>(null);
	const [text, setText] = useState('');
	const [active, setActive] = useState<string>();
	const [isDismissed, setIsDismissed] = useState(false);
	const options = isDismissed ? [] : match(suggestions, text, value).slice(0, maxSuggestions);
	const index = options.indexOf(active ?? '');

	function add(texts: readonly string[], rest = ''): void {
		const tokens = new Set([...value, ...texts.map((each) => each.trim()).filter(Boolean)]);
		if (tokens.size > new Set(value).size) {
			onChange([...tokens]);
			speak(messages.added);
		}
		setText(rest);
		setActive(undefined);
		setIsDismissed(false);
		onInputChange?.(rest);
	}

	function remove(token: string | undefined): void {
		onChange(value.filter((each) => each !== token));
		speak(messages.removed);
		// The button with the focus disappears with its token. After a click, one may be writing elsewhere.
		if (input.current?.parentElement!.contains(document.activeElement)) input.current.focus();
	}

	function handleKey(event: KeyboardEvent): void {
		const { key } = event;
		if (key === 'Enter') add([options[index] ?? text]);
		else if (key === 'Backspace' && !text && value.length > 0) remove(value.at(-1));
		else if (options.length === 0) return;
		else if (key === 'ArrowDown') setActive(options[(index + 1) % options.length]);
		else if (key === 'ArrowUp') setActive(options.at(Math.max(index, 0) - 1));
		else if (key === 'Escape') setIsDismissed(true);
		else return;
		event.preventDefault();
		event.stopPropagation();
	}

	const listId = `${field.id}__suggestions`;
	return (
		<BaseControl {...field}>
			<div className="components-input components-form-token-field">
				{value.map((token) => (
					<span key={token} className="components-form-token-field__token">
						{token}
						<Button
							size="small"
							icon={closeSmall}
							aria-label={`${messages.remove}: ${token}`}
							onClick={() => remove(token)}
						/>
					</span>
				))}
				<input
					{...control}
					ref={input}
					role="combobox"
					autoComplete="off"
					aria-autocomplete="list"
					aria-expanded={options.length > 0}
					aria-controls={options.length > 0 ? listId : undefined}
					aria-activedescendant={index >= 0 ? `${listId}-${index}` : undefined}
					value={text}
					onChange={({ target }) => {
						const parts = target.value.split(/[,\t]/);
						add(parts.slice(0, -1), parts.at(-1));
					}}
					onKeyDown={withIgnoreIMEEvents(handleKey)}
					onBlur={() => text && add([text])}
				/>
			</div>
			{options.length > 0 && (
				// A press on an option must not take the focus from the field. Leaving the field would turn
				// the unfinished word into a token.
				<div
					id={listId}
					role="listbox"
					aria-label={props.label}
					className="components-options components-card"
					onMouseDown={(event) => event.preventDefault()}
				>
					{options.map((option, place) => (
						<div
							key={option}
							id={`${listId}-${place}`}
							role="option"
							aria-selected={place === index}
							data-focused={place === index || undefined}
							onClick={() => add([option])}
						>
							{option}
						</div>
					))}
				</div>
			)}
		</BaseControl>
	);
}
