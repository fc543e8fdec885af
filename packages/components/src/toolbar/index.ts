export { Toolbar } from './toolbar';
export type { ToolbarProps } from './toolbar';
export { ToolbarButton } from './toolbar-button';
export type { ToolbarControl } from './toolbar-button';
export { ToolbarContext } from './toolbar-context';
export { ToolbarDropdownMenu } from './toolbar-dropdown-menu';
export { ToolbarGroup } from './toolbar-group';
export type { ToolbarGroupProps } from './toolbar-group';
export { ToolbarItem } from './toolbar-item';
