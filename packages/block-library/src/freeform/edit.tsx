import { type BlockEditProps, store as blockEditorStore } from '@veltrane/block-editor';
import { getBlockType, rawHandler } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { UnsupportedBlockEdit } from '../missing/edit';
import type { FreeformAttributes } from './index';

/** Shows content from before there were blocks. It can't be edited here, but it can be converted to blocks. */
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
		// The conversion fails if the new blocks aren't allowed at this position.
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
