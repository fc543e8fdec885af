import { __ } from '@veltrane/i18n';
import { useAnchor } from '@veltrane/rich-text/browser';
import { type ComponentType, useEffect, useState } from 'react';
import type { Completer, OptionListProps } from '../../writing/autocomplete/types';
import { createLoadedOptions } from '../../writing/autocomplete/use-loaded-options';
import { Popover } from '../overlays/popover';
import './option-list.css';

/**
 * No element matches this selector, so the list is placed at the selection and not at the element of a
 * format.
 */
const AT_CARET = { tagName: ':not(*)' };

const reveal = (option: HTMLElement | null) => option?.scrollIntoView({ block: 'nearest' });

/** Creates a component that lists the options of a completer at the caret. The focus stays in the text field. */
export function createOptionList(completer: Completer): ComponentType<OptionListProps> {
	const useOptions = completer.useItems ?? createLoadedOptions(completer);

	return function OptionList({
		filterValue,
		selectedIndex,
		listBoxId,
		activeId,
		onChangeOptions,
		onSelect,
		reset,
	}) {
		const [options, isLoading] = useOptions(filterValue);
		useEffect(() => onChangeOptions(options, isLoading), [onChangeOptions, options, isLoading]);

		// The list opens while the user types, so the focused element is the text field.
		const [field] = useState(() => document.activeElement as HTMLElement);
		const anchor = useAnchor({ editableContentElement: field, settings: AT_CARET });
		useEffect(() => {
			field.addEventListener('blur', reset);
			return () => field.removeEventListener('blur', reset);
		}, [field, reset]);

		return (
			options.length > 0 && (
				<Popover anchor={anchor ?? field} focusOnMount={false} className={completer.className}>
					<div
						id={listBoxId}
						role="listbox"
						aria-label={__('Suggestions')}
						className="components-autocomplete__results"
						onMouseDown={(event) => event.preventDefault()}
					>
						{options.map((option, index) => (
							<div
								key={option.key}
								{...(index === selectedIndex && { id: activeId ?? undefined, ref: reveal })}
								role="option"
								aria-selected={index === selectedIndex}
								aria-disabled={option.isDisabled}
								onClick={() => onSelect(option)}
							>
								{option.label}
							</div>
						))}
					</div>
				</Popover>
			)
		);
	};
}
