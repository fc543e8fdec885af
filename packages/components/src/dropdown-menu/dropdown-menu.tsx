import { menu } from '@veltrane/icons';
import type { ReactNode } from 'react';

import { Button } from '../button';
import type { ButtonProps } from '../button';
import { Dropdown } from '../dropdown';
import type { IconSource } from '../icon';
import { toGroups } from './controls';
import type { Controls, MenuControl } from './controls';
import { MenuSheet } from './menu-sheet';

export interface DropdownMenuProps {
	controls?: Controls<MenuControl>;
	/** Draws content of its own above the entries. */
	children?: ReactNode | ((props: { onToggle: () => void }) => ReactNode);
	icon?: IconSource;
	/** The name of the button and the title over the entries. */
	label?: string;
	/** What else the button is given. */
	toggleProps?: Omit<ButtonProps, 'icon' | 'label'>;
}

/** A button that opens a sheet of entries; one of them is run once the sheet has been closed. */
export function DropdownMenu({
	controls,
	children,
	icon = menu,
	label,
	toggleProps,
}: DropdownMenuProps) {
	const entries = toGroups(controls).flat();
	if (entries.length === 0 && typeof children !== 'function') {
		return null;
	}
	return (
		<Dropdown
			renderToggle={({ onToggle }) => (
				<Button
					{...toggleProps}
					icon={icon}
					label={label}
					onClick={(event) => {
						onToggle();
						toggleProps?.onClick?.(event);
					}}
				/>
			)}
			renderContent={({ onToggle, onClose }) => (
				<MenuSheet
					title={label}
					entries={entries}
					onClose={onClose}
					onPick={({ onClick }) => {
						onClose();
						onClick?.();
					}}
				>
					{typeof children === 'function' && children({ onToggle })}
				</MenuSheet>
			)}
		/>
	);
}
