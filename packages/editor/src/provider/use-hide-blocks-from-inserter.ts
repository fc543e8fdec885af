import type { BlockType } from '@veltrane/blocks';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { useEffect } from 'react';

const HOOK = 'blockEditor.__unstableCanInsertBlockType';
const NAMESPACE = 'removePostContentFromInserter';
const TEMPLATE_TYPES = ['vt_block', 'vt_template', 'vt_template_part'];

interface Tree {
	getBlockParentsByBlockName: (clientId: string | null, name: string) => readonly string[];
}

/** Keeps a post from holding itself: its content belongs into templates and into lists of posts. */
export function useHideBlocksFromInserter(postType: string): void {
	useEffect(() => {
		if (TEMPLATE_TYPES.includes(postType)) {
			return;
		}
		addFilter(
			HOOK,
			NAMESPACE,
			(canInsert: boolean, { name }: BlockType, rootClientId: string | null, tree: Tree) =>
				name === 'core/post-content'
					? tree.getBlockParentsByBlockName(rootClientId, 'core/query').length > 0
					: canInsert,
		);
		return () => void removeFilter(HOOK, NAMESPACE);
	}, [postType]);
}
