import { ToolbarDropdownMenu, ToolbarGroup } from '@veltrane/components';
import { Path, SVG } from '@veltrane/drawing';
import { _x, perLocale } from '@veltrane/i18n';
import type { ReactNode } from 'react';

const icon = (shapes: string) => (
	<SVG viewBox="0 0 24 24">
		<Path d={shapes} />
	</SVG>
);

const LINE = { top: 'M4 4h16v1.5H4z', middle: 'M4 11.25h16v1.5H4z', bottom: 'M4 18.5h16V20H4z' };
const ICONS = {
	top: icon(`${LINE.top}M9 8h6v11H9z`),
	center: icon(`${LINE.middle}M9 4h6v5.75H9zM9 14.25h6V20H9z`),
	bottom: icon(`${LINE.bottom}M9 5h6v11H9z`),
	stretch: icon(`${LINE.top}${LINE.bottom}M10 7h4v10h-4z`),
	'space-between': icon(`M7 4h10v4H7zM7 16h10v4H7z${LINE.middle}`),
};

export type VerticalAlignment = keyof typeof ICONS;

const getTitles = perLocale((): Record<VerticalAlignment, string> => ({
	top: _x('Align top', 'Block vertical alignment setting'),
	center: _x('Align middle', 'Block vertical alignment setting'),
	bottom: _x('Align bottom', 'Block vertical alignment setting'),
	stretch: _x('Stretch to fill', 'Block vertical alignment setting'),
	'space-between': _x('Space between', 'Block vertical alignment setting'),
}));

interface VerticalAlignmentProps {
	value?: VerticalAlignment;
	/** Gets no value when the current alignment is chosen again. */
	onChange: (align: VerticalAlignment | undefined) => void;
	controls?: readonly VerticalAlignment[];
}

/** The button and the items of a menu of vertical alignments. */
export const getVerticalAlignmentMenu = ({
	value,
	onChange,
	controls = ['top', 'center', 'bottom'],
}: VerticalAlignmentProps) => ({
	label: _x('Change vertical alignment', 'Block vertical alignment setting label'),
	// A post may hold one that nobody knows.
	icon: ICONS[value && Object.hasOwn(ICONS, value) ? value : 'top'],
	controls: controls.map((name) => ({
		icon: ICONS[name],
		title: getTitles()[name],
		isActive: name === value,
		onClick: () => onChange(name === value ? undefined : name),
	})),
});

/** How what is in a block stands between its top and its bottom, as a menu. */
export const BlockVerticalAlignmentControl = (props: VerticalAlignmentProps): ReactNode => (
	<ToolbarDropdownMenu {...getVerticalAlignmentMenu(props)} />
);

/** The same as buttons, or as one button with a menu. */
export function BlockVerticalAlignmentToolbar({
	isCollapsed = true,
	...props
}: VerticalAlignmentProps & { isCollapsed?: boolean }): ReactNode {
	const { label, ...menu } = getVerticalAlignmentMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
