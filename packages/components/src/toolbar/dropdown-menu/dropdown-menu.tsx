import { __ } from '@veltrane/i18n';
import { menu } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Platform, StyleSheet } from 'react-native';

import { BottomSheet } from '../../sheet/bottom-sheet/bottom-sheet';
import { Button } from '../button';
import type { ButtonProps } from '../button';
import { Cell } from '../../controls/cell';
import { Dropdown } from '../dropdown';
import type { DropdownArgs } from '../dropdown';
import type { IconSource } from '../../basics/icon';
import { PanelBody } from '../../sheet/panel';
import { toGroups } from './controls';
import type { Controls, MenuControl } from './controls';

export interface DropdownMenuProps {
	controls?: Controls<MenuControl>;
	/** A function that renders additional content above the entries. */
	children?: ReactNode | ((props: { onToggle: () => void }) => ReactNode);
	icon?: IconSource;
	/** The name of the button, and the title above the entries. */
	label?: string;
	/** Further properties of the button. */
	toggleProps?: Omit<ButtonProps, 'icon' | 'label'>;
}

/**
 * A button that opens a sheet with entries. Pressing an entry closes the sheet and then runs the entry's
 * action.
 */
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
			renderToggle={({ isOpen, onToggle, onClose }) => (
				<>
					<Button
						{...toggleProps}
						icon={icon}
						label={label}
						value={entries.find(({ isActive }) => isActive)?.title}
						onClick={(event) => {
							// The sheet takes a moment to cover the button. The second of two quick taps must not close it.
							if (!isOpen) onToggle();
							toggleProps?.onClick?.(event);
						}}
					/>
					{/* The sheet isn't rendered by `renderContent`, because that content disappears at once,
					   and the sheet has to slide out first. */}
					<BottomSheet
						accessibilityLabel={__('Options')}
						hideHeader
						isVisible={isOpen}
						onClose={onClose}
						contentStyle={styles.content}
					>
						<Menu label={label} entries={entries} onToggle={onToggle} onClose={onClose}>
							{children}
						</Menu>
					</BottomSheet>
				</>
			)}
			renderContent={() => null}
		/>
	);
}

interface MenuProps
	extends
		Pick<DropdownMenuProps, 'label' | 'children'>,
		Pick<DropdownArgs, 'onToggle' | 'onClose'> {
	entries: readonly MenuControl[];
}

function Menu({ label, entries, children, onToggle, onClose }: MenuProps) {
	return (
		<>
			{typeof children === 'function' && children({ onToggle })}
			<PanelBody title={label}>
				{entries.map(({ title, icon, isActive, onClick }, index) => (
					<Cell
						key={index}
						label={title}
						icon={icon}
						isSelected={isActive}
						leftAlign
						editable={false}
						separatorType={Platform.OS === 'ios' ? 'leftMargin' : 'none'}
						onPress={() => {
							onClose();
							onClick?.();
						}}
					/>
				))}
			</PanelBody>
		</>
	);
}

// The panel inside the sheet has its own margins.
const styles = StyleSheet.create({ content: { paddingHorizontal: 0 } });
