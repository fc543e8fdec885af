import { type Block, getBlockType } from '@veltrane/blocks';
import { Button } from '@veltrane/components';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { store } from '../store';
import { Warning } from './warning';

interface MultipleUsageWarningProps {
	originalBlockClientId: string;
	name: string;
	/** Undefined when the block can't be removed. */
	onReplace?: (blocks: Block[]) => void;
}

/**
 * Replaces the view of a block whose type may be used only once in a post, and leads to the first block of
 * that type.
 */
export function MultipleUsageWarning({
	originalBlockClientId,
	name,
	onReplace,
}: MultipleUsageWarningProps): ReactNode {
	const { selectBlock } = useDispatch(store);
	const findOriginal = (
		<Button key="find-original" onClick={() => selectBlock(originalBlockClientId)}>
			{__('Find original')}
		</Button>
	);
	const remove = onReplace && (
		<Button key="remove" onClick={() => onReplace([])}>
			{__('Remove')}
		</Button>
	);
	return (
		<Warning
			message={`${getBlockType(name)?.title ?? ''}: ${__('This block can only be used once.')}`}
			actions={remove ? [findOriginal, remove] : [findOriginal]}
		/>
	);
}
