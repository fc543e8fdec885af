export { Dropdown } from './dropdown';
export type { DropdownArgs, DropdownProps } from './dropdown';
