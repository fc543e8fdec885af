import { type ToolbarControl, ToolbarDropdownMenu, ToolbarGroup } from '@veltrane/components';
import { __, isRTL, perLocale } from '@veltrane/i18n';
import { alignCenter, alignLeft, alignRight } from '@veltrane/icons';
import type { ReactNode } from 'react';

interface TextAlignment extends Pick<ToolbarControl, 'icon' | 'title'> {
	align: string;
}

export interface AlignmentControlProps {
	value?: string;
	/** Called with undefined if the user chooses the current alignment again. */
	onChange: (align: string | undefined) => void;
	alignmentControls?: readonly TextAlignment[];
	label?: string;
	describedBy?: string;
	isCollapsed?: boolean;
}

const getDefaultControls = perLocale((): TextAlignment[] => [
	{ icon: alignLeft, title: __('Align text left'), align: 'left' },
	{ icon: alignCenter, title: __('Align text center'), align: 'center' },
	{ icon: alignRight, title: __('Align text right'), align: 'right' },
]);

function getMenu({
	value,
	onChange,
	alignmentControls = getDefaultControls(),
	label = __('Align text'),
	describedBy = __('Change text alignment'),
}: AlignmentControlProps) {
	const active = alignmentControls.find(({ align }) => align === value);
	return {
		icon: active?.icon ?? (isRTL() ? alignRight : alignLeft),
		label,
		toggleProps: { hint: describedBy },
		controls: alignmentControls.map(({ align, ...control }) => ({
			...control,
			isActive: align === value,
			onClick: () => onChange(align === value ? undefined : align),
		})),
	};
}

/** A toolbar button with a menu of text alignments. */
export const AlignmentControl = (props: AlignmentControlProps): ReactNode => (
	<ToolbarDropdownMenu {...getMenu(props)} />
);

/** A toolbar group of text alignments: a button with a menu, or separate buttons if it isn't collapsed. */
export function AlignmentToolbar({
	isCollapsed = true,
	...props
}: AlignmentControlProps): ReactNode {
	const { label, ...menu } = getMenu(props);
	return <ToolbarGroup title={label} isCollapsed={isCollapsed} {...menu} />;
}
