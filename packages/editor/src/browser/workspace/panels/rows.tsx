import { PanelRow, __experimentalHStack as HStack } from '@veltrane/components/browser';
import { createSlotFill } from '@veltrane/components';
import { OverridesPanel } from '@veltrane/patterns/browser';
import { clsx } from 'clsx';
import type { ReactNode, Ref } from 'react';
import { PATTERN_POST_TYPE } from '../../../store/constants';
import { useEditor } from '../basics/use-editor';

interface RowProps {
	className?: string;
	children?: ReactNode;
}

/** A labelled row of the post's summary. */
export const PostPanelRow = ({
	className,
	label,
	children,
	ref,
}: RowProps & { label?: ReactNode; ref?: Ref<HTMLDivElement> }) => (
	<HStack ref={ref} className={clsx('editor-post-panel__row', className)}>
		{label ? <div className="editor-post-panel__row-label">{label}</div> : null}
		<div className="editor-post-panel__row-control">{children}</div>
	</HStack>
);

const excerpt = createSlotFill('PluginPostExcerpt');

/** Adds a plug-in's row below the excerpt field. */
export const PluginPostExcerpt = Object.assign(
	(props: RowProps) => (
		<excerpt.Fill>
			<PanelRow {...props} />
		</excerpt.Fill>
	),
	{ Slot: excerpt.Slot },
);

const menuGroup = ({ Fill, Slot }: ReturnType<typeof createSlotFill>) =>
	Object.assign(Fill, { Slot });

export const ToolsMoreMenuGroup = menuGroup(createSlotFill('ToolsMoreMenuGroup'));
export const ViewMoreMenuGroup = menuGroup(createSlotFill(Symbol('ViewMoreMenuGroup')));

export const PatternOverridesPanel = () =>
	useEditor((editor) => editor.getCurrentPostType() === PATTERN_POST_TYPE) && <OverridesPanel />;
