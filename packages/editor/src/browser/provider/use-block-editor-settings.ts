import {
	type BlockEditorSettings,
	type BlockPattern,
	type SyncedPatternRecord,
	globalStylesDataKey,
	reusableBlocksSelectKey,
	selectBlockPatternsKey,
	store as blockEditorStore,
} from '@veltrane/block-editor/store';
import { type PrivateSelect, store as coreStore } from '@veltrane/core-data';
import { EMPTY_ARRAY, EMPTY_OBJECT, type Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { unlock } from '../../lock-unlock';
import { useSharedSettings } from '../../provider/use-block-editor-settings';
import { PATTERN_POST_TYPE } from '../../store/constants';
import type { EditorSettings } from '../../store/settings';
import type { PostId } from '../../store/state';
import { useEditorActions } from '../workspace/basics/use-editor';
import { useGlobalStylesContext } from '../global-styles/use-global-styles-context';
import { createMediaCategories } from '../media/media-categories';

/**
 * Returns a selector for the site's patterns for this post type. It loads the patterns when it is first
 * called, and returns undefined until the site has answered.
 */
const selectPatternsFor = (postType: string) => (select: Select) => {
	const patterns = unlock<PrivateSelect>(select(coreStore)).getBlockPatternsForPostType(postType);
	return select(coreStore).hasFinishedResolution('getBlockPatterns')
		? (patterns as readonly BlockPattern[])
		: undefined;
};

const selectSyncedPatterns = (select: Select) =>
	(select(coreStore).getEntityRecords('postType', PATTERN_POST_TYPE, { per_page: -1 }) ??
		EMPTY_ARRAY) as readonly SyncedPatternRecord[];

/**
 * Returns the id of the block that contains the sections of the page, or an empty text if the sections are
 * the top-level blocks.
 */
function getSectionRoot(select: Select, renderingMode?: string): string {
	const { getBlockAttributes, getBlocksByName } = select(blockEditorStore);
	if (renderingMode === 'template-locked') {
		return getBlocksByName('core/post-content')[0] ?? '';
	}
	const isMain = (clientId: string) => getBlockAttributes(clientId)?.tagName === 'main';
	return getBlocksByName('core/group').find(isMain) ?? '';
}

/**
 * Returns the block editor's settings in a browser: those that it shares with the phone's edition, and the
 * site's styles, patterns and media.
 */
export function useBlockEditorSettings(
	settings: EditorSettings,
	postType: string,
	postId: PostId,
	renderingMode?: string,
): Partial<BlockEditorSettings> {
	const registry = useRegistry();
	const sectionRoot = useSelect((select) => getSectionRoot(select, renderingMode), [renderingMode]);
	const shared = useSharedSettings(settings, postType, postId, sectionRoot);
	const styles = useGlobalStylesContext().merged.styles ?? EMPTY_OBJECT;
	const { tavrin } = settings;
	const categories = useMemo(() => createMediaCategories(registry, tavrin), [registry, tavrin]);
	const { holdPost } = useEditorActions();
	const selectPatterns = useMemo(() => selectPatternsFor(postType), [postType]);
	return useMemo(
		() => ({
			...shared,
			[globalStylesDataKey]: styles,
			[selectBlockPatternsKey]: selectPatterns,
			[reusableBlocksSelectKey]: selectSyncedPatterns,
			inserterMediaCategories: categories,
			holdPost: (uploads: Promise<unknown>) => holdPost(uploads, { isUpload: true }),
		}),
		[shared, styles, selectPatterns, categories, holdPost],
	);
}
