import { BlockControls, MAX_NESTING_DEPTH } from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { ToolbarButton } from '@veltrane/components';
import { useSelect } from '@veltrane/data/react';
import { __, isRTL } from '@veltrane/i18n';
import { formatIndent, formatIndentRTL, formatOutdent, formatOutdentRTL } from '@veltrane/icons';
import { type ReactNode, memo } from 'react';
import { useIndentListItem, useOutdentListItem } from './hooks';
import { getItemBefore, getParentItem } from './operations';

/**
 * Toolbar buttons that move the selected items between the levels of a list. They are a component of their
 * own, so that typing doesn't render them.
 */
export const IndentUI = memo(function IndentUI({ clientId }: { clientId: string }): ReactNode {
	const { canIndent, canOutdent } = useSelect(
		(select) => {
			const { getBlockParents } = select(store);
			// Indenting puts the item into a new list within the item before it. Beyond the maximum depth,
			// the item wouldn't be shown.
			const depth = getBlockParents(clientId).length + 1;
			return {
				canIndent: depth < MAX_NESTING_DEPTH && Boolean(getItemBefore(select(store), clientId)),
				canOutdent: getParentItem(select(store), clientId) !== undefined,
			};
		},
		[clientId],
	);
	const indent = useIndentListItem(clientId);
	const outdent = useOutdentListItem();
	return (
		<BlockControls group="block">
			<ToolbarButton
				icon={isRTL() ? formatOutdentRTL : formatOutdent}
				title={__('Outdent')}
				hint={__('Outdent list item')}
				isDisabled={!canOutdent}
				onClick={() => outdent()}
			/>
			<ToolbarButton
				icon={isRTL() ? formatIndentRTL : formatIndent}
				title={__('Indent')}
				hint={__('Indent list item')}
				isDisabled={!canIndent}
				onClick={() => indent()}
			/>
		</BlockControls>
	);
});
