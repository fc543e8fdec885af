import { store as blockEditorStore } from '@veltrane/block-editor/store';
import type { Block } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistrySelector } from '@veltrane/data';
import { type Picture, layout, navigation, page, symbol, verse } from '@veltrane/icons';
import {
	NAVIGATION_POST_TYPE,
	PATTERN_POST_TYPE,
	TEMPLATE_PART_POST_TYPE,
	TEMPLATE_POST_TYPES,
} from '../../store/constants';
import { __experimentalGetDefaultTemplatePartAreas as getAreas } from '../../store/selectors';
import type { BrowserState, State } from '../../store/state';
import { type TemplatePartMatch, getFilteredTemplatePartBlocks } from './templates';

export * from '../../store/selectors/private';

/** The button that opens the list view, and gets the focus back when the list view is closed. */
export const getListViewToggleRef = (state: BrowserState) => state.listViewToggleRef;
export const getInserterSidebarToggleRef = (state: BrowserState) => state.inserterSidebarToggleRef;

const ICONS = new Map([
	[PATTERN_POST_TYPE, symbol],
	[NAVIGATION_POST_TYPE, navigation],
	['page', page],
	['post', verse],
]);
const GLYPH_PREFIX = 'drelvins-';

/**
 * Returns the icon for posts of a type. This is a picture, or the name of a glyph if the site has chosen one.
 */
export const getPostIcon = createRegistrySelector(
	(select) =>
		(state: State, postType: string, options?: { area?: string }): Picture | string => {
			if (TEMPLATE_POST_TYPES.includes(postType)) {
				return getAreas(state).find(({ area }) => area === options?.area)?.icon ?? layout;
			}
			const known = ICONS.get(postType);
			if (known) {
				return known;
			}
			const icon: unknown = select(coreStore).getPostType(postType)?.icon;
			const isGlyph = typeof icon === 'string' && icon.startsWith(GLYPH_PREFIX);
			return isGlyph ? icon.slice(GLYPH_PREFIX.length) : page;
		},
);

/** Returns the template parts that the blocks in the editor show. */
export const getCurrentTemplateTemplateParts = createRegistrySelector(
	(select) =>
		(_state: State): readonly TemplatePartMatch[] =>
			getFilteredTemplatePartBlocks(
				select(blockEditorStore).getBlocksByClientId(
					select(blockEditorStore).getBlocksByName('core/template-part'),
				) as readonly Block[],
				select(coreStore).getEntityRecords('postType', TEMPLATE_PART_POST_TYPE, { per_page: -1 }),
			),
);
