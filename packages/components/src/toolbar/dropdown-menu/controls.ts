import type { IconSource } from '../../basics/icon';

/** An entry of a menu; toolbars show the same entries as buttons. */
export interface MenuControl {
	title?: string;
	icon?: IconSource;
	isActive?: boolean;
	onClick?: () => void;
}

/** Groups of entries, or the entries of a single group. */
export type Controls<Control> = readonly Control[] | ReadonlyArray<readonly Control[]>;

export const toGroups = <Control>(controls: Controls<Control> = []) =>
	(Array.isArray(controls[0]) ? controls : controls.length > 0 ? [controls] : []) as ReadonlyArray<
		readonly Control[]
	>;
