import { clsx } from 'clsx';
import type { CSSProperties, ReactNode } from 'react';
import * as Aria from 'react-aria-components';

export interface ListBoxProps {
	'aria-label': string;
	/** The id of the selected option. */
	value?: string;
	/** Called with the id of the pressed option, even if that option was already selected. */
	onSelect: (id: string) => void;
	/** "grid" arranges the options in several rows. */
	layout?: 'stack' | 'grid';
	className?: string;
	children?: ReactNode;
}

/** A list of options with a single tab stop. The arrow keys move between the options. */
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
	/** The name of an option that shows no text. */
	label?: string;
	/** For an option that shows a text: what the user types to reach the option. */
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
