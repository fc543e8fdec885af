import type { IconSource } from '@veltrane/components';
import {
	Button,
	type ButtonProps,
	MenuItem,
	type MenuItemProps,
} from '@veltrane/components/browser';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { check } from '@veltrane/icons';
import type { ComponentType } from 'react';
import { store } from '../store';
import { ActionItem, type MenuMarks } from './items';
import { type AreaIdentity, useAreaIdentity } from './plugin-context';

export interface AreaToggleProps extends ButtonProps, AreaIdentity, MenuMarks {
	scope: string;
	as?: ComponentType<MenuItemProps>;
	selectedIcon?: IconSource;
}

/** A button that shows its area, or hides the area if it is shown. */
export function ComplementaryAreaToggle({
	as: Toggle = Button,
	scope,
	identifier: given,
	name,
	icon: ownIcon,
	selectedIcon,
	...props
}: AreaToggleProps) {
	const { identifier, elementId, icon } = useAreaIdentity({
		identifier: given,
		name,
		icon: ownIcon,
	});
	const { enableComplementaryArea, disableComplementaryArea } = useDispatch(store);
	const isSelected = useSelect(
		(select) => select(store).getActiveComplementaryArea(scope) === identifier,
		[scope, identifier],
	);
	return (
		<Toggle
			icon={isSelected && selectedIcon ? selectedIcon : icon}
			aria-controls={elementId}
			aria-checked={props.role === 'menuitemcheckbox' ? isSelected : undefined}
			onClick={() =>
				isSelected ? disableComplementaryArea(scope) : enableComplementaryArea(scope, identifier)
			}
			{...props}
		/>
	);
}

const UnmarkedMenuItem = ({
	__unstableTarget: _target,
	__unstableExplicitMenuItem: _isExplicit,
	...props
}: MenuItemProps & MenuMarks) => <MenuItem {...props} />;

const MenuFill = ({ slot = '', ...props }: MenuItemProps) => (
	<ActionItem {...props} name={slot} as={UnmarkedMenuItem} />
);

/** The menu item in the editor's menu that shows or hides a plug-in's area. */
export const ComplementaryAreaMoreMenuItem = ({
	target,
	...props
}: Omit<AreaToggleProps, 'target'> & { target: string }) => (
	<ComplementaryAreaToggle
		as={MenuFill}
		slot={`${props.scope}/plugin-more-menu`}
		role="menuitemcheckbox"
		selectedIcon={check}
		name={target}
		__unstableTarget={`${props.scope}/${target}`}
		{...props}
	/>
);
