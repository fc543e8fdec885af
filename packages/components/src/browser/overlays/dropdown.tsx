import { clsx } from 'clsx';
import { type ReactNode, useState } from 'react';
import { useControlledValue } from '../../composition/hooks';
import { type BoxProps, View } from '../layout/box';
import { Popover, type PopoverProps } from './popover';

export interface DropdownArgs {
	isOpen: boolean;
	onToggle: () => void;
	onClose: () => void;
}

export interface DropdownProps {
	renderToggle: (args: DropdownArgs) => ReactNode;
	renderContent: (args: DropdownArgs) => ReactNode;
	open?: boolean;
	onToggle?: (isOpen: boolean) => void;
	onClose?: () => void;
	popoverProps?: Partial<PopoverProps>;
	className?: string;
	contentClassName?: string;
}

/** A control, and the popover that it opens and closes. */
export function Dropdown({
	renderToggle,
	renderContent,
	open,
	onToggle,
	onClose,
	popoverProps,
	className,
	contentClassName,
}: DropdownProps) {
	const [container, setContainer] = useState<HTMLElement | null>(null);
	const [isOpen = false, setIsOpen] = useControlledValue({
		value: open,
		defaultValue: false,
		onChange: onToggle,
	});
	function close(): void {
		setIsOpen(false);
		onClose?.();
	}
	const args = { isOpen, onToggle: isOpen ? close : () => setIsOpen(true), onClose: close };
	return (
		<div ref={setContainer} className={clsx('components-dropdown', className)}>
			{renderToggle(args)}
			{isOpen && (
				<Popover
					{...popoverProps}
					anchor={popoverProps?.anchor ?? container}
					onClose={close}
					className={clsx(popoverProps?.className, contentClassName)}
				>
					{renderContent(args)}
				</Popover>
			)}
		</div>
	);
}

export const DropdownContentWrapper = ({
	paddingSize = 'small',
	className,
	...props
}: BoxProps & { paddingSize?: 'none' | 'small' | 'medium' }) => (
	<View
		{...props}
		className={clsx('components-dropdown-content', `has-${paddingSize}-padding`, className)}
	/>
);
