import { check, chevronDown } from '@veltrane/icons';
import { clsx } from 'clsx';
import { type CSSProperties, type ComponentProps, useId } from 'react';
import * as Aria from 'react-aria-components';
import { type TermBranch, toTermOptions } from '../../controls/query-controls/term-options';
import { Icon } from '../basics/icon';
import { BaseControl, type FieldProps, labelClass, useField } from './base-control';

export interface SelectControlProps<Value extends string = string>
	extends FieldProps, Omit<ComponentProps<'select'>, 'onChange' | 'value' | 'size'> {
	options: readonly { value: Value; label: string; disabled?: boolean; hidden?: boolean }[];
	value?: Value;
	onChange: (value: Value) => void;
}

export function SelectControl<Value extends string>({
	options,
	value,
	onChange,
	...props
}: SelectControlProps<Value>) {
	const [field, control] = useField(props);
	return (
		<BaseControl {...field}>
			<div className="components-input">
				<select
					{...control}
					value={value ?? ''}
					onChange={({ target }) => onChange(target.value as Value)}
				>
					{options.map(({ label, ...option }, index) => (
						// The key is the index, because two options may have the same value.
						<option key={index} {...option}>
							{label}
						</option>
					))}
				</select>
			</div>
		</BaseControl>
	);
}

export interface TreeSelectProps extends Omit<SelectControlProps, 'options' | 'value'> {
	tree?: readonly TermBranch[];
	selectedId?: string;
	/** The label of a first option that stands for no term. */
	noOptionLabel?: string;
}

/** A select control for a term from a tree of terms. */
export const TreeSelect = ({ tree = [], selectedId, noOptionLabel, ...props }: TreeSelectProps) => (
	<SelectControl {...props} options={toTermOptions(tree, noOptionLabel)} value={selectedId} />
);

export interface CustomSelectOption {
	key: string;
	name: string;
	style?: CSSProperties;
}

export interface CustomSelectControlProps<Option> extends Omit<FieldProps, 'help'> {
	options: readonly Option[];
	value?: Option;
	onChange: (change: { selectedItem: Option }) => void;
	/** What a screen reader says about the current choice. */
	describedBy?: string;
}

/** A select control whose options can have their own styles and additional data. */
export function CustomSelectControl<Option extends CustomSelectOption>({
	label,
	hideLabelFromVision,
	className,
	options,
	value,
	onChange,
	describedBy,
}: CustomSelectControlProps<Option>) {
	const id = useId();
	return (
		<Aria.Select
			value={value?.key ?? null}
			onChange={(key) => onChange({ selectedItem: options.find((option) => option.key === key)! })}
			aria-describedby={describedBy && id}
			className={clsx('components-base-control', className)}
		>
			<Aria.Label className={labelClass(hideLabelFromVision)}>{label}</Aria.Label>
			<Aria.Button className="components-input components-custom-select">
				<Aria.SelectValue className="components-truncate">{value?.name ?? ''}</Aria.SelectValue>
				<Icon icon={chevronDown} size={18} />
			</Aria.Button>
			<span id={id} hidden>
				{describedBy}
			</span>
			<Aria.Popover className="components-popover">
				<Aria.ListBox className="components-options">
					{options.map(({ key, name, style }) => (
						<Aria.ListBoxItem key={key} id={key} textValue={name} style={style}>
							{name}
							{key === value?.key && <Icon icon={check} size={20} />}
						</Aria.ListBoxItem>
					))}
				</Aria.ListBox>
			</Aria.Popover>
		</Aria.Select>
	);
}
