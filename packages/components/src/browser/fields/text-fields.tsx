import { __ } from '@veltrane/i18n';
import { closeSmall, search } from '@veltrane/icons';
import { type ComponentProps, type ReactNode, useRef } from 'react';
import { Button } from '../basics/button';
import { Icon } from '../basics/icon';
import { BaseControl, type FieldProps, useField } from './base-control';

export interface InputControlProps
	extends FieldProps, Omit<ComponentProps<'input'>, 'onChange' | 'prefix' | 'size'> {
	onChange?: (value: string) => void;
	prefix?: ReactNode;
	suffix?: ReactNode;
}

/** A text field with a single line. `prefix` and `suffix` are shown within its frame. */
export function InputControl({ onChange, prefix, suffix, value, ...props }: InputControlProps) {
	const [field, control] = useField(props);
	return (
		<BaseControl {...field}>
			<div className="components-input">
				{prefix}
				<input
					{...control}
					value={value ?? ''}
					onChange={({ target }) => onChange?.(target.value)}
				/>
				{suffix}
			</div>
		</BaseControl>
	);
}

/** Browsers put the caret of a text area at its start, but that of a line at its end. */
const writeOn = (area: HTMLTextAreaElement | null) =>
	area?.setSelectionRange(area.value.length, area.value.length);

export function TextareaControl({
	onChange,
	rows = 4,
	...props
}: FieldProps &
	Omit<ComponentProps<'textarea'>, 'onChange'> & { onChange: (value: string) => void }) {
	const [field, control] = useField(props);
	return (
		<BaseControl {...field}>
			<div className="components-input">
				<textarea
					ref={props.autoFocus ? writeOn : undefined}
					{...control}
					rows={rows}
					onChange={({ target }) => onChange(target.value)}
				/>
			</div>
		</BaseControl>
	);
}

export function SearchControl({ label = __('Search'), ...props }: Omit<InputControlProps, 'ref'>) {
	const ref = useRef<HTMLInputElement>(null);
	function clear(): void {
		props.onChange?.('');
		ref.current?.focus();
	}
	return (
		<InputControl
			ref={ref}
			type="search"
			label={label}
			hideLabelFromVision
			placeholder={__('Search')}
			prefix={<Icon icon={search} />}
			suffix={
				props.value ? (
					<Button size="small" icon={closeSmall} label={__('Reset search')} onClick={clear} />
				) : undefined
			}
			{...props}
		/>
	);
}
