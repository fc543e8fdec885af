import { clsx } from 'clsx';
import type { CSSProperties, ReactNode } from 'react';
import * as Aria from 'react-aria-components';

export interface ListBoxProps {
	'aria-label': string;
	/** The id of the chosen option. */
	value?: string;
	/** Gets the id of the pressed option, also when that was the chosen one. */
	onSelect: (id: string) => void;
	/** A grid wraps its options in rows. */
	layout?: 'stack' | 'grid';
	className?: string;
	children?: ReactNode;
}

/** Options that are one stop for the Tab key; the arrow keys move among them. */
export const ListBox = ({ value, onSelect, className, ...props }: ListBoxProps) => (
	<Aria.ListBox
		{...props}
		selectionMode="single"
		escapeKeyBehavior="none"
		selectedKeys={value === undefined ? [] : [value]}
		onSelectionChange={(keys) => onSelect(String([...(keys as Set<Aria.Key>)][0] ?? value))}
		className={clsx('components-list-box', className)}
	/>
);

export const ListBoxItem = ({
	label,
	className,
	children,
	...props
}: {
	id: string;
	/** Names an option that shows no text. */
	label?: string;
	/** What is typed to reach an option that does. */
	textValue?: string;
	className?: string;
	style?: CSSProperties;
	children?: ReactNode;
}) => (
	<Aria.ListBoxItem
		aria-label={label}
		textValue={label}
		{...props}
		className={clsx('components-list-box__item', className)}
	>
		{children}
	</Aria.ListBoxItem>
);
