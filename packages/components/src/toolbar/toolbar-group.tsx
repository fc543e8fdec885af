import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { DropdownMenu, toGroups } from './dropdown-menu';
import type { Controls, DropdownMenuProps } from './dropdown-menu';
import { createStyles, HAIRLINE } from '../style';
import { ToolbarButton } from './toolbar-button';
import type { ToolbarControl } from './toolbar-button';

export interface ToolbarGroupProps extends Omit<DropdownMenuProps, 'controls'> {
	controls?: Controls<ToolbarControl>;
	children?: ReactNode;
	/** Whether the controls are in a menu, which one button opens. */
	isCollapsed?: boolean;
	/** The name of the button that opens the menu. */
	title?: string;
	passedStyle?: StyleProp<ViewStyle>;
}

/** A row of buttons that belong together, or a menu with the same controls. */
export function ToolbarGroup({
	controls = [],
	children,
	isCollapsed,
	title,
	passedStyle,
	...menuProps
}: ToolbarGroupProps) {
	const styles = useStyles();
	if (controls.length === 0 && !children) {
		return null;
	}
	if (isCollapsed) {
		return (
			<View style={[styles.row, passedStyle]}>
				<DropdownMenu label={title} controls={controls} {...menuProps}>
					{children}
				</DropdownMenu>
			</View>
		);
	}
	return (
		<View style={[styles.row, styles.group, passedStyle]}>
			{toGroups(controls).flatMap((group, groupIndex) =>
				group.map((control, index) => (
					<ToolbarButton
						key={`${groupIndex}-${index}`}
						containerClassName={groupIndex > 0 && index === 0 ? 'has-left-divider' : undefined}
						{...control}
					/>
				)),
			)}
			{children}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	row: { flexDirection: 'row' },
	group: { borderLeftWidth: HAIRLINE, borderLeftColor: colors.outline },
}));
