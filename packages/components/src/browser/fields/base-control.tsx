import { clsx } from 'clsx';
import { type ReactNode, useId } from 'react';
import { box } from '../layout/box';

/** The properties that all fields have in common. */
export interface FieldProps {
	label?: ReactNode;
	hideLabelFromVision?: boolean;
	help?: ReactNode;
	className?: string;
}

export const labelClass = (isHidden?: boolean): string =>
	isHidden ? 'components-visually-hidden' : 'components-base-control__label';

export const Help = ({ id, children }: { id?: string; children?: ReactNode }) =>
	children && (
		<div id={id && `${id}__help`} className="components-base-control__help">
			{children}
		</div>
	);

/** Shows a label above and a help text below the control with the given `id`. */
export const BaseControl = Object.assign(
	({
		id,
		label,
		hideLabelFromVision,
		help,
		className,
		children,
	}: FieldProps & { id?: string; children?: ReactNode }) => (
		<div className={clsx('components-base-control', className)}>
			{label && (
				<label htmlFor={id} className={labelClass(hideLabelFromVision)}>
					{label}
				</label>
			)}
			{children}
			<Help id={id}>{help}</Help>
		</div>
	),
	{ VisualLabel: box('components-base-control__label', 'span') },
);

/**
 * Splits the properties of a field into those of its `BaseControl` and those of the control itself. An id
 * connects the two.
 */
export function useField<Props extends FieldProps & { id?: string }>({
	label,
	hideLabelFromVision,
	help,
	className,
	id: givenId,
	...others
}: Props) {
	const ownId = useId();
	const id = givenId ?? ownId;
	return [
		{ id, label, hideLabelFromVision, help, className },
		{ id, 'aria-describedby': help ? `${id}__help` : undefined, ...others },
	] as const;
}
