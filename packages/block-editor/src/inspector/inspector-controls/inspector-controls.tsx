import { warning } from '@veltrane/components';
import { deprecated } from '@veltrane/deprecated';
import { Children, type ComponentProps, type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { BlockErrorBoundary } from '../../canvas/block/error-boundary';
import { mayDisplayControlsKey, useBlockEditContext } from '../../edit-context';
import { IsInPage } from '../../edit-context/is-in-page';
import { BlockSettingsButton } from '../../toolbar/block-settings-button';
import { type InspectorControlsGroup, inspectorControlGroups } from './groups';

interface GroupProps {
	group?: InspectorControlsGroup;
	/** The former name of `group`. */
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
	/** Only the browser edition has a use for these. */
	label?: string;
	resetAllFilter?: unknown;
}

/**
 * Puts controls into the settings of the block around, while that may show any, and has its toolbar show
 * the button that opens them.
 */
export function InspectorControls({ children, ...groupProps }: InspectorControlsProps): ReactNode {
	// Its sidebar is open beside the block.
	const isInPage = useContext(IsInPage);
	const block = useBlockEditContext();
	const found = findGroup('InspectorControlsFill', groupProps);
	if (!found || !block[mayDisplayControlsKey] || Children.toArray(children).length === 0) {
		return null;
	}
	return (
		<>
			<found.Fill>
				{/* Drawn in the sheet, they are out of reach of the boundary around their block. */}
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

/** The same for settings that few need. */
export const InspectorAdvancedControls = Object.assign(
	(props: InspectorControlsProps): ReactNode => <InspectorControls {...props} group="advanced" />,
	{
		Slot: (props: SlotProps): ReactNode => <InspectorControls.Slot {...props} group="advanced" />,
		slotName: 'InspectorAdvancedControls',
	},
);
