import { createSlotFill } from '@veltrane/components';
import { DropdownMenu, MenuGroup } from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { store } from '../../store';

type Menu = { onClose: () => void };

const { Fill, Slot } = createSlotFill('BlockSettingsMenuControls');

/** Adds items to the menu of the selected blocks. They go when it closes: keep their dialogs outside. */
export const BlockSettingsMenuControls = ({
	children,
}: {
	children: (menu: Menu) => ReactNode;
}) => <Fill>{(menu) => children(menu as Menu)}</Fill>;

/** What other packages offer for the selected blocks. */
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
