import { BottomSheetSelectControl, ToolbarDropdownMenu, ToolbarGroup } from '@veltrane/components';
import { __, _x, perLocale } from '@veltrane/i18n';
import {
	alignNone,
	positionCenter,
	positionLeft,
	positionRight,
	stretchFullWidth,
	stretchWide,
} from '@veltrane/icons';
import type { ReactNode } from 'react';
import { useAllowedBlockAlignments } from '../../styles/layout';

const getAlignments = perLocale(() => ({
	none: { icon: alignNone, title: _x('None', 'Alignment option') },
	left: { icon: positionLeft, title: __('Align left') },
	center: { icon: positionCenter, title: __('Align center') },
	right: { icon: positionRight, title: __('Align right') },
	wide: { icon: stretchWide, title: __('Wide width') },
	full: { icon: stretchFullWidth, title: __('Full width') },
}));

interface BlockAlignmentProps {
	value?: string;
	/** Called with undefined if the user chooses the current alignment again. */
	onChange: (align: string | undefined) => void;
	/** The alignments that the block supports; by default all. */
	controls?: readonly string[];
}

/** Returns a menu of the alignments that the block's container allows. */
function useMenu({ value = '', onChange, controls }: BlockAlignmentProps) {
	const alignments = getAlignments();
	// Decides which icon the button shows. A known alignment keeps its icon even if the container doesn't
	// allow it. If the post has an unknown value, the icon is that of "none", but no item of the menu is
	// active.
	const current = Object.hasOwn(alignments, value) ? (value as keyof typeof alignments) : 'none';
	return {
		current,
		label: __('Align'),
		icon: alignments[current].icon,
		toggleProps: { hint: __('Change alignment') },
		controls: useAllowedBlockAlignments(controls).map(({ name }) => ({
			...alignments[name],
			name,
			isActive: name === (value || 'none'),
			onClick: () => onChange(name === value || name === 'none' ? undefined : name),
		})),
	};
}

/**
 * A toolbar button with a menu of block alignments. With `isBottomSheetControl`, a row for the block's
 * settings.
 */
export function BlockAlignmentControl({
	isBottomSheetControl = false,
	...props
}: BlockAlignmentProps & { isBottomSheetControl?: boolean }): ReactNode {
	const { current, ...menu } = useMenu(props);
	const { label, controls } = menu;
	if (controls.length === 0) return null;
	if (!isBottomSheetControl) return <ToolbarDropdownMenu {...menu} />;
	return (
		<BottomSheetSelectControl
			label={label}
			options={controls.map(({ name, title, icon }) => ({ value: name, label: title, icon }))}
			value={current}
			onChange={(chosen) => controls.find(({ name }) => name === chosen)?.onClick()}
		/>
	);
}

/** A toolbar group of block alignments: a button with a menu, or separate buttons if it isn't collapsed. */
export function BlockAlignmentToolbar({
	isCollapsed = true,
	...props
}: BlockAlignmentProps & { isCollapsed?: boolean }): ReactNode {
	const { current: _current, label, ...menu } = useMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
