import { type BlockEditProps, store as blockEditorStore } from '@veltrane/block-editor';
import { getBlockType, rawHandler } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { UnsupportedBlockEdit } from '../missing/edit';
import type { FreeformAttributes } from './index';

/** Text from before there were blocks: it can't be edited as it is, but made into blocks. */
export function ClassicEdit({ name, ...props }: BlockEditProps<FreeformAttributes>): ReactNode {
	const { attributes, clientId } = props;
	const registry = useRegistry();
	const convert = () => {
		const { getBlock } = registry.select(blockEditorStore);
		const { createErrorNotice, createSuccessNotice } = registry.dispatch(noticesStore);
		const title = getBlockType(name)?.title;
		const blocks = rawHandler({ HTML: attributes.content ?? '' });
		if (blocks.length > 0) {
			registry.dispatch(blockEditorStore).replaceBlocks(clientId, blocks);
		}
		// The blocks may not be allowed where this one stands.
		if (getBlock(clientId)) {
			createErrorNotice(sprintf(__("'%s' block could not be converted to blocks"), title));
		} else {
			createSuccessNotice(sprintf(__("'%s' block converted to blocks"), title));
		}
	};
	return (
		<UnsupportedBlockEdit
			{...props}
			attributes={{ ...attributes, originalName: name }}
			remedy={{
				description: __('Alternatively, you can convert the content to blocks.'),
				label: __('Convert to blocks'),
				onPress: convert,
			}}
		/>
	);
}
