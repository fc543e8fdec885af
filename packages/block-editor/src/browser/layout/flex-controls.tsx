import {
	DropdownMenu,
	Flex,
	MenuItem,
	ToggleControl,
	__experimentalToggleGroupControl as ToggleGroupControl,
	__experimentalToggleGroupControlOptionIcon as ToggleGroupControlOptionIcon,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { arrowDown, arrowRight } from '@veltrane/icons';
import type { ReactElement, ReactNode } from 'react';
import type { Layout } from '../../styles/layout';
import {
	type JustifyContent,
	getJustificationMenu,
} from '../../toolbar/alignment-control/justify-content-control';
import {
	type VerticalAlignment,
	getVerticalAlignmentMenu,
} from '../../toolbar/alignment-control/vertical-alignment-control';
import { BlockControls } from '../../toolbar/block-controls';
import { withOrientation } from './changes';
import type { LayoutControlsProps } from './controls-props';
import { Justification, SIDES } from './justification';

const isRow = ({ orientation = 'horizontal' }: Layout) => orientation === 'horizontal';

const getJustifications = (layout: Layout): JustifyContent[] => [
	...SIDES,
	isRow(layout) ? 'space-between' : 'stretch',
];

/**
 * The controls for the direction of a row or a stack, for how its blocks share the width, and for whether
 * they wrap.
 */
export function FlexControls({
	layout,
	onChange,
	layoutBlockSupport: { allowOrientation = true },
}: LayoutControlsProps): ReactNode {
	const { justifyContent = 'left', orientation = 'horizontal', flexWrap = 'wrap' } = layout;
	return (
		<>
			<Flex wrap>
				<Justification
					className="block-editor-hooks__flex-layout-justification-controls"
					allowed={getJustifications(layout)}
					value={justifyContent}
					onChange={(chosen) => onChange({ ...layout, justifyContent: chosen })}
				/>
				{allowOrientation && (
					<ToggleGroupControl
						className="block-editor-hooks__flex-layout-orientation-controls"
						label={__('Orientation')}
						value={orientation}
						onChange={(chosen) => onChange(withOrientation(layout, chosen))}
					>
						<ToggleGroupControlOptionIcon
							value="horizontal"
							icon={arrowRight}
							label={__('Horizontal')}
						/>
						<ToggleGroupControlOptionIcon
							value="vertical"
							icon={arrowDown}
							label={__('Vertical')}
						/>
					</ToggleGroupControl>
				)}
			</Flex>
			<ToggleControl
				label={__('Allow to wrap to multiple lines')}
				checked={flexWrap === 'wrap'}
				onChange={(wraps) => onChange({ ...layout, flexWrap: wraps ? 'wrap' : 'nowrap' })}
			/>
		</>
	);
}

interface ToolbarMenuProps {
	label: string;
	icon?: ReactElement;
	controls: readonly { title: string; icon: ReactElement; isActive: boolean; onClick(): void }[];
}

/** A menu in the toolbar, with the choices that a phone shows in a sheet. */
const ToolbarMenu = ({ controls, ...button }: ToolbarMenuProps): ReactNode => (
	<DropdownMenu {...button} className="block-editor-hooks__toolbar-menu">
		{({ onClose }) =>
			controls.map((control) => (
				<MenuItem
					key={control.title}
					role="menuitemradio"
					icon={control.icon}
					iconPosition="left"
					isSelected={control.isActive}
					isPressed={control.isActive}
					onClick={() => {
						control.onClick();
						onClose();
					}}
				>
					{control.title}
				</MenuItem>
			))
		}
	</DropdownMenu>
);

/** The toolbar buttons that align the blocks of a row or a stack. */
export function FlexToolbarControls({
	layout,
	onChange,
	layoutBlockSupport: { allowSwitching, allowVerticalAlignment = true },
}: LayoutControlsProps): ReactNode {
	if (allowSwitching) return null;
	const justification = getJustificationMenu({
		allowedControls: getJustifications(layout),
		value: (layout.justifyContent ?? 'left') as JustifyContent,
		onChange: (justifyContent) => onChange({ ...layout, justifyContent }),
	});
	const alignment = getVerticalAlignmentMenu({
		controls: ['top', 'center', 'bottom', isRow(layout) ? 'stretch' : 'space-between'],
		value: (layout.verticalAlignment ??
			(isRow(layout) ? 'center' : undefined)) as VerticalAlignment,
		onChange: (verticalAlignment) => onChange({ ...layout, verticalAlignment }),
	});
	return (
		<BlockControls group="block" __experimentalShareWithChildBlocks>
			<ToolbarMenu {...justification} />
			{allowVerticalAlignment && <ToolbarMenu {...alignment} />}
		</BlockControls>
	);
}
