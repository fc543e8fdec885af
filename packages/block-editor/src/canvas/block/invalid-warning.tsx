import { getBlockType } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { TouchableWithoutFeedback } from 'react-native';
import { Warning } from '../../edit-context';
import { store } from '../../store';
import { recoverBlock } from './recover-block';

/**
 * Shown in place of an invalid block, whose saved markup isn't what its type would save. A tap rebuilds the
 * block.
 */
export function BlockInvalidWarning({ clientId }: { clientId: string }): ReactNode {
	const block = useSelect((select) => select(store).getBlock(clientId), [clientId]);
	const registry = useRegistry();
	const blockType = getBlockType(block?.name ?? 'core/missing');
	const title = blockType?.title ?? '';

	const recover = () => {
		if (block) {
			const { replaceBlocks, selectBlock } = registry.dispatch(store);
			registry.batch(() => {
				// The block is selected first, so that the block that replaces it becomes selected and the
				// user's next action applies to that.
				selectBlock(clientId);
				replaceBlocks(clientId, recoverBlock(block), 0);
			});
		}
	};
	return (
		<TouchableWithoutFeedback accessible accessibilityRole="button" onPress={recover}>
			<Warning
				title={title}
				message={__('Problem displaying block. \nTap to attempt block recovery.')}
				icon={blockType?.icon}
				accessibilityLabel={sprintf(__('%s block. This block has invalid content'), title)}
			/>
		</TouchableWithoutFeedback>
	);
}
