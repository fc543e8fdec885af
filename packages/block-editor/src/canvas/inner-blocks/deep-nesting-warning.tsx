import { useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useState } from 'react';
import { Pressable } from 'react-native';
import { Warning } from '../../edit-context';
import {
	useConvertToGroupButtonProps,
	useConvertToGroupButtons,
} from '../../toolbar/block-grouping';
import { store } from '../../store';
import { UnsupportedBlockDetails, useUnsupportedEditorCapabilities } from '../unsupported-block';

/** The maximum number of containers around a block. Blocks that are nested more deeply aren't rendered. */
export const MAX_NESTING_DEPTH = 10;

/**
 * Shown in place of a container's inner blocks if they are nested so deeply that they would be too narrow to
 * use.
 */
export function DeepNestingWarning({ clientId }: { clientId: string }): ReactNode {
	const [showDetails, setShowDetails] = useState(false);
	const isSelected = useSelect((select) => select(store).isBlockSelected(clientId), [clientId]);
	const { isUngroupable, clientIds } = useConvertToGroupButtonProps([clientId]);
	const { ungroup } = useConvertToGroupButtons({ clientIds });
	const { canEnableUnsupportedBlockEditor, isUnsupportedBlockEditorSupported } =
		useUnsupportedEditorCapabilities(clientId);

	const description = [
		/* translators: %d: number of levels. */
		sprintf(
			__('Blocks nested deeper than %d levels may not render properly in the mobile editor.'),
			MAX_NESTING_DEPTH,
		),
		isUnsupportedBlockEditorSupported || canEnableUnsupportedBlockEditor
			? __('For this reason, we recommend editing the block using the web editor.')
			: __('For this reason, we recommend editing the block using your web browser.'),
		isUngroupable && __('Alternatively, you can flatten the content by ungrouping the block.'),
	];
	return (
		<>
			<Pressable
				// Until the block is selected, taps go to the block itself, which selects it.
				pointerEvents={isSelected ? 'auto' : 'none'}
				accessibilityLabel={__('Warning message')}
				accessibilityRole="button"
				accessibilityHint={__('Tap here to show more details.')}
				onPress={() => setShowDetails(true)}
			>
				<Warning
					message={__(
						'Block cannot be rendered because it is deeply nested. Tap here for more details.',
					)}
				/>
			</Pressable>
			<UnsupportedBlockDetails
				clientId={clientId}
				showSheet={showDetails}
				onCloseSheet={() => setShowDetails(false)}
				title={__('Deeply nested block')}
				description={description.filter(Boolean).join(' ')}
				customActions={
					isUngroupable ? [{ label: __('Ungroup block'), onPress: ungroup.onSelect }] : []
				}
			/>
		</>
	);
}
