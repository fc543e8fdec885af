/*
 * Draws a dropdown menu directly, or through a `ToolbarItem` where a toolbar provides its context.
 */
import { useContext } from 'react';

import { DropdownMenu } from './dropdown-menu';
import type { DropdownMenuProps } from './dropdown-menu';
import { ToolbarContext } from './toolbar-context';
import { ToolbarItem } from './toolbar-item';

/** A dropdown menu as an item of a toolbar. */
export function ToolbarDropdownMenu(props: DropdownMenuProps) {
	if (useContext(ToolbarContext) === undefined) {
		return <DropdownMenu {...props} />;
	}
	// The item hands `toggleProps` to the function, so they reach the button here too.
	return (
		<ToolbarItem<object> {...props.toggleProps}>
			{(item) => <DropdownMenu {...props} toggleProps={item} />}
		</ToolbarItem>
	);
}
