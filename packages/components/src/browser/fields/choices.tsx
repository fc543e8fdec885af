import { clsx } from 'clsx';
import { type ComponentProps, type ReactNode, createContext, useContext, useId } from 'react';
import type { IconSource } from '../../basics/icon';
import { Icon } from '../basics/icon';
import { type FieldProps, Help, labelClass, useField } from './base-control';

export interface CheckboxControlProps
	extends FieldProps, Omit<ComponentProps<'input'>, 'onChange' | 'ref'> {
	onChange: (checked: boolean) => void;
	/** Whether some of the things that the checkbox stands for are on, and others off. */
	indeterminate?: boolean;
}

export function CheckboxControl({
	checked = false,
	indeterminate = false,
	onChange,
	...props
}: CheckboxControlProps) {
	const [{ id, label, help, className }, control] = useField(props);
	return (
		<div className={clsx('components-base-control', className)}>
			<label className="components-choice">
				<input
					{...control}
					type="checkbox"
					ref={(input) => {
						if (input) input.indeterminate = indeterminate;
					}}
					checked={checked}
					onChange={({ target }) => onChange(target.checked)}
				/>
				{label}
			</label>
			<Help id={id}>{help}</Help>
		</div>
	);
}

export const ToggleControl = (props: CheckboxControlProps) => (
	<CheckboxControl role="switch" {...props} />
);

interface ChoiceProps<Value> extends FieldProps {
	value?: Value;
	onChange: (value: Value) => void;
	children?: ReactNode;
}

const Choice = createContext<{ name: string; value?: unknown; onChange(value: unknown): void }>({
	name: '',
	onChange() {},
});

/** A group of options, of which one is selected. */
export function RadioGroup<Value>({
	label,
	hideLabelFromVision,
	help,
	className,
	value,
	onChange,
	children,
}: ChoiceProps<Value>) {
	const name = useId();
	return (
		<fieldset
			role="radiogroup"
			aria-describedby={help ? `${name}__help` : undefined}
			className={clsx('components-base-control', className)}
		>
			{label && <legend className={labelClass(hideLabelFromVision)}>{label}</legend>}
			<Choice value={{ name, value, onChange }}>{children}</Choice>
			<Help id={name}>{help}</Help>
		</fieldset>
	);
}

function RadioInput({
	value,
	...props
}: Omit<ComponentProps<'input'>, 'value'> & { value: unknown }) {
	const choice = useContext(Choice);
	return (
		<input
			{...props}
			type="radio"
			name={choice.name}
			checked={choice.value === value}
			onChange={() => choice.onChange(value)}
		/>
	);
}

export function Radio({
	value,
	description,
	children,
}: {
	value: unknown;
	description?: ReactNode;
	children?: ReactNode;
}) {
	const id = useId();
	return (
		<div className="components-radio">
			<label className="components-choice">
				<RadioInput value={value} aria-describedby={description ? `${id}__help` : undefined} />
				{children}
			</label>
			<Help id={id}>{description}</Help>
		</div>
	);
}

export interface RadioControlProps<Value> extends Omit<ChoiceProps<Value>, 'value' | 'children'> {
	selected?: Value;
	options: readonly { value: Value; label: ReactNode; description?: ReactNode }[];
}

export const RadioControl = <Value extends string>({
	selected,
	options,
	...props
}: RadioControlProps<Value>) => (
	<RadioGroup {...props} value={selected}>
		{options.map(({ label, ...option }) => (
			<Radio key={option.value} {...option}>
				{label}
			</Radio>
		))}
	</RadioGroup>
);

/** A row of options, of which one is selected. */
export const ToggleGroupControl = <Value,>({
	isBlock,
	children,
	...props
}: ChoiceProps<Value> & { isBlock?: boolean }) => (
	<RadioGroup {...props}>
		<div className={clsx('components-toggle-group', isBlock && 'is-block')}>{children}</div>
	</RadioGroup>
);

/** An option of a `ToggleGroupControl`. If the option has an icon, the label is its tooltip. */
export const ToggleGroupControlOption = ({
	value,
	label,
	icon,
	'aria-label': name = label,
}: {
	value: unknown;
	label: string;
	icon?: IconSource;
	'aria-label'?: string;
}) => (
	<label title={icon || name !== label ? name : undefined}>
		<RadioInput value={value} aria-label={name} />
		{icon ? <Icon icon={icon} /> : label}
	</label>
);
