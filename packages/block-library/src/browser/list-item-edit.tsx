import { type BlockEditProps, InnerBlocks, RichText } from '@veltrane/block-editor';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { useMerge, useReplace, useSplit } from '../list-item/hooks';
import { IndentUI } from '../list-item/indent-ui';
import { useSpace } from './use-space';
import type { ListItemAttributes } from '../list-item';

/** An item whose marker the browser draws. */
export function ListItemEdit({
	attributes: { content, placeholder },
	clientId,
	mergeBlocks,
	onReplace,
	setAttributes,
}: BlockEditProps<ListItemAttributes>): ReactNode {
	return (
		<li>
			<IndentUI clientId={clientId} />
			<div ref={useSpace(clientId)}>
				<RichText
					identifier="content"
					value={content}
					onChange={(value) => setAttributes({ content: value })}
					onMerge={useMerge(clientId, mergeBlocks)}
					onReplace={useReplace(clientId, onReplace)}
					onSplit={useSplit(clientId)}
					accessibilityLabel={__('List text')}
					placeholder={placeholder || __('List')}
				/>
			</div>
			<InnerBlocks renderAppender={false} />
		</li>
	);
}
