import {
	type BlockEditorSettings,
	type MadeSettings,
	PASSED_ON,
	type SyncedPatternRecord,
} from '@veltrane/block-editor/store';
import type { BlockTemplate } from '@veltrane/blocks';
import {
	type EntityRecord,
	__experimentalFetchLinkSuggestions as fetchLinkSuggestions,
	__experimentalFetchUrlData as fetchUrlData,
	store as coreStore,
} from '@veltrane/core-data';
import { useViewportMatch } from '@veltrane/compose';
import { EMPTY_ARRAY, type Select } from '@veltrane/data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as preferencesStore } from '@veltrane/preferences';
import { useMemo } from 'react';
import { lock } from '../lock-unlock';
import { mediaUpload } from '../on-demand';
import { store as editorStore } from '../store';
import { NAVIGATION_POST_TYPE, TEMPLATE_POST_TYPE } from '../store/constants';
import type { PostId } from '../store/state';
import type { EditorSettings } from '../store/settings';

const NAVIGATION_TEMPLATE: BlockTemplate = [['core/navigation', {}, []]];

const preferenceNames = [
	'allowRightClickOverrides',
	'focusMode',
	'fixedToolbar',
	'hiddenBlockTypes',
	'distractionFree',
	'keepCaretInsideBlock',
] as const;

function readPreferences(select: Select) {
	const { get } = select(preferencesStore);
	return Object.fromEntries(preferenceNames.map((name) => [name, get('core', name)]));
}

/** Reads from the site what the user may do there, and the settings that the block editor needs. */
function readSite(select: Select, postType: string, postId: PostId) {
	const core = select(coreStore);
	const site = core.canUser('read', 'settings')
		? core.getEntityRecord('root', 'site', undefined)
		: undefined;
	const post = core.getRawEntityRecord('postType', postType, postId) || undefined;
	return {
		canUseUnfilteredHTML: post?._links && Object.hasOwn(post._links, 'vt:action-unfiltered-html'),
		canUpload: core.canUser('create', 'media') ?? true,
		userCanCreatePages: core.canUser('create', 'pages'),
		pageOnFront: site?.page_on_front,
		pageForPosts: site?.page_for_posts,
		userPatternCategories: core.getUserPatternCategories(),
		patternCategories: core.getBlockPatternCategories(),
	};
}

const getPatterns = (settings: EditorSettings, postType: string) =>
	(
		settings.__experimentalAdditionalBlockPatterns ??
		settings.__experimentalBlockPatterns ??
		[]
	).filter(
		({ postTypes }) => !postTypes || (Array.isArray(postTypes) && postTypes.includes(postType)),
	);

/**
 * Returns the pattern categories of the settings and of the site. If both have a category with the same name,
 * the one in the settings is used.
 */
function getPatternCategories(settings: EditorSettings, ofServer: readonly EntityRecord[] = []) {
	const ofSettings = (settings.__experimentalAdditionalBlockPatternCategories ??
		settings.__experimentalBlockPatternCategories ??
		EMPTY_ARRAY) as readonly EntityRecord[];
	const byName = new Map<string, EntityRecord>();
	for (const category of [...ofSettings, ...ofServer]) {
		if (!byName.has(category.name)) {
			byName.set(category.name, category);
		}
	}
	return [...byName.values()];
}

/**
 * Returns the block editor's settings that the phone's and the browser's edition have in common. They depend
 * on the post editor's settings, the user's preferences and the site, and are the same object until one of
 * these changes. `sectionRootClientId` is the block that contains the sections of the page. Without it, the
 * sections are the top-level blocks.
 */
export function useSharedSettings(
	settings: EditorSettings,
	postType: string,
	postId: PostId,
	sectionRootClientId = '',
): Partial<BlockEditorSettings> {
	const preferences = useSelect(readPreferences, []);
	const site = useSelect((select) => readSite(select, postType, postId), [postType, postId]);
	const isWide = useViewportMatch('medium');
	const { saveEntityRecord } = useDispatch(coreStore);
	const { undo, setIsInserterOpened } = useDispatch(editorStore);

	return useMemo(() => {
		const result: Partial<BlockEditorSettings> = {
			...Object.fromEntries(
				Object.entries(settings).filter(([name]) => Object.hasOwn(PASSED_ON, name)),
			),
			hiddenBlockTypes: preferences.hiddenBlockTypes as readonly string[] | undefined,
			allowRightClickOverrides: preferences.allowRightClickOverrides,
			focusMode: settings.focusMode === false ? false : preferences.focusMode,
			hasFixedToolbar: Boolean(preferences.fixedToolbar) || !isWide,
			isDistractionFree: preferences.distractionFree,
			keepCaretInsideBlock: preferences.keepCaretInsideBlock,
			mediaUpload: site.canUpload ? mediaUpload : undefined,
			__experimentalBlockPatterns: getPatterns(settings, postType),
			__experimentalBlockPatternCategories: getPatternCategories(settings, site.patternCategories),
			__experimentalUserPatternCategories: site.userPatternCategories,
			__experimentalFetchLinkSuggestions: (search: string, searchOptions?: object) =>
				fetchLinkSuggestions(search, searchOptions, settings),
			__experimentalFetchRichUrlData: fetchUrlData,
			__experimentalCanUserUseUnfilteredHTML: site.canUseUnfilteredHTML,
			__experimentalUndo: undo,
			outlineMode: postType === TEMPLATE_POST_TYPE,
			__experimentalCreatePageEntity: (page: EntityRecord) =>
				site.userCanCreatePages
					? saveEntityRecord('postType', 'page', page)
					: Promise.reject({ message: __('You do not have permission to create Pages.') }),
			__experimentalUserCanCreatePages: site.userCanCreatePages,
			pageOnFront: site.pageOnFront,
			pageForPosts: site.pageForPosts,
			__experimentalPreferPatternsOnRoot: postType === TEMPLATE_POST_TYPE,
			templateLock: postType === NAVIGATION_POST_TYPE ? 'insert' : settings.templateLock,
			template: postType === NAVIGATION_POST_TYPE ? NAVIGATION_TEMPLATE : settings.template,
			__experimentalSetIsInserterOpened: setIsInserterOpened,
		} satisfies Record<keyof MadeSettings, unknown>;
		lock(result, { sectionRootClientId });
		return result;
	}, [
		settings,
		preferences,
		site,
		postType,
		sectionRootClientId,
		isWide,
		saveEntityRecord,
		undo,
		setIsInserterOpened,
	]);
}

/**
 * Returns the block editor's settings for a phone. There are synced patterns only if the host supports them,
 * and new blocks are added at the top while the title is selected.
 */
export function usePhoneSettings(
	settings: EditorSettings,
	postType: string,
	postId: PostId,
): Partial<BlockEditorSettings> {
	const shared = useSharedSettings(settings, postType, postId);
	const hasSyncedPatterns = settings.capabilities?.reusableBlock === true;
	const own = useSelect(
		(select) => ({
			__experimentalReusableBlocks: hasSyncedPatterns
				? (select(coreStore).getEntityRecords('postType', 'vt_block', {
						per_page: 100,
					}) as readonly SyncedPatternRecord[] | null)
				: EMPTY_ARRAY,
			__experimentalShouldInsertAtTheTop: select(editorStore).isPostTitleSelected(),
		}),
		[hasSyncedPatterns],
	);
	return useMemo(() => ({ ...shared, ...own }), [shared, own]);
}
