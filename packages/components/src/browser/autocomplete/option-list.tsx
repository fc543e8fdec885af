import { __ } from '@veltrane/i18n';
import { useAnchor } from '@veltrane/rich-text/browser';
import { type ComponentType, useEffect, useState } from 'react';
import type { Completer, OptionListProps } from '../../writing/autocomplete/types';
import { createLoadedOptions } from '../../writing/autocomplete/use-loaded-options';
import { Popover } from '../overlays/popover';
import './option-list.css';

/** No element is that of a format, so the anchor is the selection. */
const AT_CARET = { tagName: ':not(*)' };

const reveal = (option: HTMLElement | null) => option?.scrollIntoView({ block: 'nearest' });

/** A view that lists a completer's options at the caret. The focus stays in the text. */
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

		// It opens while the text is typed into.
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
