export type { Controls, MenuControl } from './controls';
export { toGroups } from './controls';
export { DropdownMenu } from './dropdown-menu';
export type { DropdownMenuProps } from './dropdown-menu';
