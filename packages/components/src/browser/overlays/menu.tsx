import { moreVertical } from '@veltrane/icons';
import { clsx } from 'clsx';
import { Children, type KeyboardEvent, type ReactNode, useEffect, useId, useRef } from 'react';
import type { IconSource } from '../../basics/icon';
import { Button, type ButtonProps } from '../basics/button';
import { Dropdown, type DropdownArgs, type DropdownProps } from './dropdown';

const itemsOf = (menu: HTMLElement) => [
	...menu.querySelectorAll<HTMLElement>('[role^="menuitem"]:not(:disabled)'),
];

/**
 * A menu in which the arrow keys move between the items. The items are looked up in the document, because
 * slots may add some.
 */
export function Menu({ label, children }: { label: string; children?: ReactNode }) {
	const ref = useRef<HTMLDivElement>(null);
	useEffect(() => {
		const menu = ref.current!;
		if (menu.closest('.components-beside-text')) return;
		// A slot adds its items a moment later, so the menu may have no item to focus when it opens.
		const watcher = new MutationObserver(enter);
		function enter(): void {
			const [first] = itemsOf(menu);
			first?.focus();
			if (first) watcher.disconnect();
		}
		watcher.observe(menu, { childList: true, subtree: true });
		enter();
		return () => watcher.disconnect();
	}, []);
	function move(event: KeyboardEvent): void {
		// Ignores keys that were pressed in a dialog which an item has opened. React passes their events to
		// the menu too.
		if (!ref.current!.contains(event.target as Node)) return;
		const items = itemsOf(ref.current!);
		const index = items.indexOf(event.target as HTMLElement);
		const next = { ArrowDown: index + 1, ArrowUp: index - 1, Home: 0, End: -1 }[event.key];
		if (next === undefined) return;
		event.preventDefault();
		items.at(next % items.length)?.focus();
	}
	return (
		<div ref={ref} role="menu" aria-label={label} className="components-menu" onKeyDown={move}>
			{children}
		</div>
	);
}

export function MenuGroup({
	label,
	className,
	children,
}: {
	label?: string;
	className?: string;
	children?: ReactNode;
}) {
	const id = useId();
	return (
		Children.toArray(children).length > 0 && (
			<div
				role="group"
				aria-labelledby={label && id}
				className={clsx('components-menu-group', className)}
			>
				{label && (
					<div id={id} aria-hidden className="components-menu-group__label">
						{label}
					</div>
				)}
				{children}
			</div>
		)
	);
}

export interface MenuItemProps extends ButtonProps {
	/** Whether the item is selected. Only for the roles "menuitemradio" and "menuitemcheckbox". */
	isSelected?: boolean;
	info?: string;
	suffix?: ReactNode;
}

export const MenuItem = ({
	role = 'menuitem',
	isSelected,
	info,
	shortcut,
	suffix,
	className,
	children,
	...props
}: MenuItemProps) => (
	<Button
		role={role}
		aria-checked={role === 'menuitem' ? undefined : Boolean(isSelected)}
		iconPosition="right"
		{...props}
		className={clsx('components-menu-item', className)}
	>
		<span className="components-menu-item__text">
			{children}
			{info && <small>{info}</small>}
		</span>
		{shortcut && <kbd>{shortcut}</kbd>}
		{suffix}
	</Button>
);

export interface DropdownMenuProps extends Pick<
	DropdownProps,
	'className' | 'popoverProps' | 'open' | 'onToggle'
> {
	label: string;
	icon?: IconSource;
	text?: string;
	toggleProps?: ButtonProps;
	children: (args: DropdownArgs) => ReactNode;
}

/** A button that opens a menu. */
export const DropdownMenu = ({
	label,
	icon = moreVertical,
	text,
	toggleProps,
	popoverProps,
	children,
	...props
}: DropdownMenuProps) => (
	<Dropdown
		{...props}
		popoverProps={{ 'aria-label': label, ...popoverProps }}
		renderToggle={({ isOpen, onToggle }) => (
			<Button
				icon={icon}
				label={label}
				aria-haspopup="menu"
				aria-expanded={isOpen}
				onClick={onToggle}
				onKeyDown={(event) => {
					if (event.key !== 'ArrowDown' || isOpen) return;
					event.preventDefault();
					onToggle();
				}}
				{...toggleProps}
			>
				{text}
			</Button>
		)}
		renderContent={(args) => <Menu label={label}>{children(args)}</Menu>}
	/>
);
