import { warning } from '@veltrane/components';
import { deprecated } from '@veltrane/deprecated';
import { Children, type ComponentProps, type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { BlockErrorBoundary } from '../../canvas/block/error-boundary';
import {
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
	useBlockEditContext,
} from '../../edit-context';
import { IsInPage } from '../../edit-context/is-in-page';
import { BlockSettingsButton } from '../../toolbar/block-settings-button';
import { type InspectorControlsGroup, inspectorControlGroups } from './groups';

interface GroupProps {
	group?: InspectorControlsGroup;
	/** The deprecated name of `group`. */
	__experimentalGroup?: InspectorControlsGroup;
}

function findGroup(view: string, { group = 'default', __experimentalGroup }: GroupProps) {
	if (__experimentalGroup) {
		deprecated(`\`__experimentalGroup\` property in \`${view}\``, {
			since: '6.2',
			version: '6.4',
			alternative: '`group`',
		});
	}
	const name = __experimentalGroup || group;
	if (!Object.hasOwn(inspectorControlGroups, name)) {
		warning(`Unknown InspectorControls group "${name}" provided.`);
		return undefined;
	}
	return inspectorControlGroups[name];
}

export interface InspectorControlsProps extends GroupProps {
	children?: ReactNode;
	/** Used only by the browser edition, as is `resetAllFilter`. */
	label?: string;
	resetAllFilter?: unknown;
	/** Whether the controls are also shown while a block inside this one is selected. */
	__experimentalShareWithChildBlocks?: boolean;
}

/**
 * Adds controls to the settings of the current block, if the block may show any. The block's toolbar then
 * shows the button that opens the settings.
 */
export function InspectorControls({
	children,
	__experimentalShareWithChildBlocks: isShared,
	...groupProps
}: InspectorControlsProps): ReactNode {
	// In a browser, the settings are always visible in the sidebar, so there is no button for them.
	const isInPage = useContext(IsInPage);
	const block = useBlockEditContext();
	const found = findGroup('InspectorControlsFill', groupProps);
	const mayDisplay =
		block[mayDisplayControlsKey] || (isShared && block[mayDisplayParentControlsKey]);
	if (!found || !mayDisplay || Children.toArray(children).length === 0) {
		return null;
	}
	return (
		<>
			<found.Fill>
				{/* The controls are rendered in the settings sheet, outside of the block's own error boundary. */}
				<BlockErrorBoundary block={block} fallback={null}>
					<View>{children}</View>
				</BlockErrorBoundary>
			</found.Fill>
			{!isInPage && <BlockSettingsButton />}
		</>
	);
}

type SlotProps = GroupProps &
	ComponentProps<(typeof inspectorControlGroups)[InspectorControlsGroup]['Slot']>;

InspectorControls.Slot = function InspectorControlsSlot({
	group,
	__experimentalGroup,
	...props
}: SlotProps): ReactNode {
	const found = findGroup('InspectorControlsSlot', { group, __experimentalGroup });
	return found ? <found.Slot {...props} /> : null;
};

/** Adds controls to the advanced settings of the current block. */
export const InspectorAdvancedControls = Object.assign(
	(props: InspectorControlsProps): ReactNode => <InspectorControls {...props} group="advanced" />,
	{
		Slot: (props: SlotProps): ReactNode => <InspectorControls.Slot {...props} group="advanced" />,
		slotName: 'InspectorAdvancedControls',
	},
);
