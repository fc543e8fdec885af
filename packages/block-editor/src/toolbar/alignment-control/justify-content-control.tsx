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
	/** Gets no value when the current one is chosen again. */
	onChange: (value: JustifyContent | undefined) => void;
	/** Only the browser edition has a use for it. */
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

/** The button and the items of a menu of justifications. */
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

/** How the blocks of a row or a stack share its room, as a menu behind one button. */
export const JustifyContentControl = (props: JustifyContentControlProps): ReactNode => (
	<ToolbarDropdownMenu {...getJustificationMenu(props)} />
);

/** The same as buttons, or as one button with a menu. */
export function JustifyToolbar({
	isCollapsed = true,
	...props
}: JustifyContentControlProps & { isCollapsed?: boolean }): ReactNode {
	const { label, ...menu } = getJustificationMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
