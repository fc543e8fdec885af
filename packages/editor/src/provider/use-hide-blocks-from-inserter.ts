import type { BlockType } from '@veltrane/blocks';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { useEffect } from 'react';
import { PATTERN_POST_TYPE, TEMPLATE_POST_TYPES } from '../store/constants';

const HOOK = 'blockEditor.__unstableCanInsertBlockType';
const EXEMPT = [PATTERN_POST_TYPE, ...TEMPLATE_POST_TYPES];

interface Tree {
	getBlockParentsByBlockName: (clientId: string | null, name: string) => readonly string[];
}

type Rule = (
	canInsert: boolean,
	type: BlockType,
	rootClientId: string | null,
	tree: Tree,
) => boolean;

/**
 * Keeps blocks that belong into templates out of a post: template parts, as long as the post is shown without
 * its template, and the block that shows the post's content, except in lists of posts.
 */
export function useHideBlocksFromInserter(postType: string, renderingMode = 'post-only'): void {
	useEffect(() => {
		if (EXEMPT.includes(postType)) {
			return;
		}
		const rules = Object.entries<Rule>({
			removeTemplatePartsFromInserter: (canInsert, { name }) =>
				name === 'core/template-part' && renderingMode === 'post-only' ? false : canInsert,
			removePostContentFromInserter: (canInsert, { name }, rootClientId, tree) =>
				name === 'core/post-content'
					? tree.getBlockParentsByBlockName(rootClientId, 'core/query').length > 0
					: canInsert,
		});
		rules.forEach(([namespace, rule]) => addFilter(HOOK, namespace, rule));
		return () => rules.forEach(([namespace]) => removeFilter(HOOK, namespace));
	}, [postType, renderingMode]);
}
