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
	/** Called with undefined if the user chooses the current alignment again. */
	onChange: (align: VerticalAlignment | undefined) => void;
	controls?: readonly VerticalAlignment[];
}

/** Returns the toggle and the items of a menu of vertical alignments. */
export const getVerticalAlignmentMenu = ({
	value,
	onChange,
	controls = ['top', 'center', 'bottom'],
}: VerticalAlignmentProps) => ({
	label: _x('Change vertical alignment', 'Block vertical alignment setting label'),
	// For an unknown value from the post, the icon for "top" is shown.
	icon: ICONS[value && Object.hasOwn(ICONS, value) ? value : 'top'],
	controls: controls.map((name) => ({
		icon: ICONS[name],
		title: getTitles()[name],
		isActive: name === value,
		onClick: () => onChange(name === value ? undefined : name),
	})),
});

/** A toolbar button with a menu that aligns a block's content vertically. */
export const BlockVerticalAlignmentControl = (props: VerticalAlignmentProps): ReactNode => (
	<ToolbarDropdownMenu {...getVerticalAlignmentMenu(props)} />
);

/** A toolbar group of vertical alignments: a button with a menu, or separate buttons if it isn't collapsed. */
export function BlockVerticalAlignmentToolbar({
	isCollapsed = true,
	...props
}: VerticalAlignmentProps & { isCollapsed?: boolean }): ReactNode {
	const { label, ...menu } = getVerticalAlignmentMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
