import { createSlotFill } from '@veltrane/components';
import { DropdownMenu, MenuGroup } from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { store } from '../../store';

type Menu = { onClose: () => void };

const { Fill, Slot } = createSlotFill('BlockSettingsMenuControls');

/**
 * Adds items to the menu of the selected blocks. The items are unmounted when the menu closes, so a dialog
 * that an item opens has to be rendered outside of this component.
 */
export const BlockSettingsMenuControls = ({
	children,
}: {
	children: (menu: Menu) => ReactNode;
}) => <Fill>{(menu) => children(menu as Menu)}</Fill>;

/** The menu with the items that other packages add for the selected blocks. */
export function BlockSettingsMenu() {
	const hasSelection = useSelect(
		(select) => select(store).getSelectedBlockClientIds().length > 0,
		[],
	);
	return (
		hasSelection && (
			<DropdownMenu label={__('Block options')}>
				{({ onClose }) => (
					<MenuGroup>
						<Slot fillProps={{ onClose }} />
					</MenuGroup>
				)}
			</DropdownMenu>
		)
	);
}
