import { Button, type ButtonProps, Dropdown } from '@veltrane/components/browser';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';

interface PanelDropdownProps {
	/** The accessible name of the popover. */
	title: string;
	toggleProps: ButtonProps;
	className: string;
	popoverClassName?: string;
	children: ReactNode;
}

/** A row of a panel that opens a popover with its choices beside the sidebar. */
export const PanelDropdown = ({
	title,
	toggleProps,
	className,
	popoverClassName,
	children,
}: PanelDropdownProps) => (
	<Dropdown
		className={clsx('block-editor-panel-dropdown', className)}
		contentClassName={popoverClassName}
		popoverProps={{ 'aria-label': title, placement: 'left-start', offset: 36 }}
		renderToggle={({ isOpen, onToggle }) => (
			<Button
				{...toggleProps}
				className={clsx(toggleProps.className, isOpen && 'is-open')}
				aria-expanded={isOpen}
				onClick={onToggle}
			/>
		)}
		renderContent={() => children}
	/>
);
