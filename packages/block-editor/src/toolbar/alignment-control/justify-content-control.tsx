import { ToolbarDropdownMenu, ToolbarGroup } from '@veltrane/components';
import { __, perLocale } from '@veltrane/i18n';
import {
	justifyCenter,
	justifyLeft,
	justifyRight,
	justifySpaceBetween,
	justifyStretch,
} from '@veltrane/icons';
import type { ReactNode } from 'react';

export type JustifyContent = 'left' | 'center' | 'right' | 'space-between' | 'stretch';

export interface JustifyContentControlProps {
	allowedControls?: readonly JustifyContent[];
	value?: JustifyContent;
	/** Called with undefined if the user chooses the current value again. */
	onChange: (value: JustifyContent | undefined) => void;
	/** Used only by the browser edition. */
	popoverProps?: object;
}

export const getJustifications = perLocale(() => [
	{ name: 'left' as const, icon: justifyLeft, title: __('Justify items left') },
	{ name: 'center' as const, icon: justifyCenter, title: __('Justify items center') },
	{ name: 'right' as const, icon: justifyRight, title: __('Justify items right') },
	{ name: 'space-between' as const, icon: justifySpaceBetween, title: __('Space between items') },
	{ name: 'stretch' as const, icon: justifyStretch, title: __('Stretch items') },
]);

const USUAL: readonly JustifyContent[] = ['left', 'center', 'right', 'space-between'];

/** Returns the toggle and the items of a menu of justifications. */
export function getJustificationMenu({
	allowedControls = USUAL,
	value,
	onChange,
}: JustifyContentControlProps) {
	const options = getJustifications();
	return {
		label: __('Change items justification'),
		icon: value ? options.find(({ name }) => name === value)?.icon : justifyLeft,
		controls: options
			.filter(({ name }) => allowedControls.includes(name))
			.map(({ name, ...control }) => ({
				...control,
				isActive: name === value,
				onClick: () => onChange(name === value ? undefined : name),
			})),
	};
}

/** A toolbar button with a menu that sets how a row or a stack distributes its blocks. */
export const JustifyContentControl = (props: JustifyContentControlProps): ReactNode => (
	<ToolbarDropdownMenu {...getJustificationMenu(props)} />
);

/** A toolbar group of justifications: a button with a menu, or separate buttons if it isn't collapsed. */
export function JustifyToolbar({
	isCollapsed = true,
	...props
}: JustifyContentControlProps & { isCollapsed?: boolean }): ReactNode {
	const { label, ...menu } = getJustificationMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
